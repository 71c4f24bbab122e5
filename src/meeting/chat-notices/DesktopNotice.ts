/** One notification of the system at a time. */
export class DesktopNotice {
  #open: Notification | undefined;

  /** Shows a notice to people who look elsewhere, if they have allowed that. */
  show(title: string, options: NotificationOptions, onClick: () => void): void {
    if (document.hasFocus() || !('Notification' in window) || Notification.permission !== 'granted') return;
    this.close();
    this.#open = new Notification(title, options);
    this.#open.onclick = () => {
      window.focus();
      onClick();
    };
  }

  close = (): void => {
    this.#open?.close();
    this.#open = undefined;
  };
}
