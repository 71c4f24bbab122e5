import { SessionRequests } from './SessionRequests';

/** Files on their way to and from the service's storage. */
export class FileTransfers extends SessionRequests {
  /**
   * Puts a file at an address that the service gave out. Progress counts the file's bytes. `range`: it is a piece of a
   * larger one ("bytes 0-99/300").
   */
  uploadFile(
    url: string,
    file: Blob,
    onProgress?: ((bytes: number) => void) | null,
    onLoad?: ((event: ProgressEvent) => void) | null,
    onError?: ((event: ProgressEvent) => void) | null,
    range?: string,
  ): void {
    const request = new this.page.XMLHttpRequest();
    request.open('PUT', url, true);
    request.setRequestHeader('Content-Type', 'multipart/form-data');
    if (range) request.setRequestHeader('Content-Range', range);
    request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable) onProgress?.((loaded / total) * file.size);
    };
    request.onload = (event) => {
      const isStored = request.status >= 200 && request.status < 300;
      if (isStored) onLoad?.(event);
      else onError?.(event);
    };
    request.onerror = (event) => onError?.(event);
    request.send(file);
  }

  /** Offers a file in the phone shell; false: the browser's own way has to do. */
  async downloadFile(url: string, fileName: string): Promise<boolean> {
    const dialog = this.page.phoneShell?.plugins.saveFile;
    if (!dialog) return false;
    try {
      const bytes = await this.getBlob(url);
      // What becomes of the dialog is the user's affair.
      void dialog.save(bytes, fileName).catch(() => undefined);
      return true;
    } catch {
      return false;
    }
  }

  parseXml(text: string, callback: (error: Error | undefined, xml: Document) => void): void {
    const xml = new this.page.DOMParser().parseFromString(text, 'text/xml');
    const failure = xml.querySelector('parsererror');
    callback(failure ? new Error(failure.textContent ?? '') : undefined, xml);
  }
}
