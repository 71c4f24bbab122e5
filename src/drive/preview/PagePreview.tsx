import { type CSSProperties, type MouseEvent, useEffect, useRef, useState } from 'react';
import { sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Loading } from '@/ui/loading/Loading';
import { useMessage } from '@/ui/text';
import type { DriveFile } from '../DriveFile';
import { FileIconFallback } from './FileIconFallback';

type Props = {
  driveFile: DriveFile;
  className?: string;
  /** In the preview, where pages are turned and pictures are looked at closely. */
  previewModal?: boolean;
};

const pageAddress = (key: string | null | undefined, page: number, size: 'large' | 'full') =>
  RequestHelper.getFullUrl(
    `/drive_files/image_preview?${new URLSearchParams({ key: key ?? '', page: String(page), size })}`,
  );

/** Brings the point that was pressed into the middle, at its natural size. */
function lookCloser(block: HTMLElement, picture: HTMLImageElement, { clientX, clientY }: MouseEvent): void {
  const { left, top, width, height } = block.getBoundingClientRect();
  block.scrollTo(
    picture.naturalWidth * ((clientX - left) / width) - width / 2,
    picture.naturalHeight * ((clientY - top) / height) - height / 2,
  );
}

/** A page of a document, or a picture. */
export function PagePreview({ driveFile, className, previewModal = false }: Props) {
  const say = useMessage();
  const { key, filename, page_count, preview_size } = driveFile;
  const [page, setPage] = useState(1);
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const [canZoom, setCanZoom] = useState(false);
  const [isNatural, setNatural] = useState(false);
  const block = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLImageElement>(null);
  // After an outage the files are read anew, and the picture can be reached again.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each word about the file is a reason to try
  useEffect(() => setState((now) => (now === 'failed' ? 'loading' : now)), [driveFile]);
  const turnTo = (next: number) => {
    setState('loading');
    setNatural(false);
    setPage(next);
  };
  // Whoever shows a page says whose it is.
  if (state === 'failed')
    return <FileIconFallback driveFile={driveFile} isLarge={previewModal} hasName={false} />;

  const zoom = (event: MouseEvent) => {
    if (!previewModal || state !== 'loaded' || !canZoom) return;
    const { current: around } = block;
    setNatural(!isNatural);
    // The picture has its new size after the next drawing.
    requestAnimationFrame(() =>
      isNatural || !picture.current
        ? around?.scrollTo(0, 0)
        : around && lookCloser(around, picture.current, event),
    );
  };
  const ratio =
    preview_size && state === 'loading' ? `${preview_size.width} / ${preview_size.height}` : 'auto';
  return (
    <div className={classes('page-preview', canZoom && previewModal && 'zoomable-img', className)}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: whoever can't point at a detail has the browser's zoom */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the same */}
      <div
        ref={block}
        className={classes('page-preview__block', isNatural && 'natural-size')}
        style={{ '--ratio': ratio } as CSSProperties}
        onClick={zoom}
      >
        <img
          ref={picture}
          className={classes(state === 'loading' && 'is-loading')}
          src={pageAddress(key, page, previewModal ? 'full' : 'large')}
          alt={filename}
          crossOrigin="anonymous"
          loading="lazy"
          decoding="async"
          width={preview_size?.width}
          height={preview_size?.height}
          onLoad={({ currentTarget: { naturalWidth, naturalHeight, width, height } }) => {
            setState('loaded');
            setCanZoom(naturalWidth > width || naturalHeight > height);
          }}
          onError={(event) => {
            setState('failed');
            sendError('DocFilePreview - Image Load Error', event.nativeEvent);
          }}
        />
      </div>
      {state === 'loading' && previewModal && <Loading centered />}
      {previewModal && page > 1 && (
        <IconButton
          icon="arrow-left"
          className="page-preview__turn page-preview__turn--back"
          label={say('buttons.previous')}
          onClick={() => turnTo(page - 1)}
        />
      )}
      {previewModal && page < (page_count ?? 1) && (
        <IconButton
          icon="arrow-right"
          className="page-preview__turn page-preview__turn--on"
          label={say('buttons.next')}
          onClick={() => turnTo(page + 1)}
        />
      )}
    </div>
  );
}
