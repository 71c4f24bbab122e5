const FIELDS = ['input:not([type=hidden])', 'select', 'textarea', '[contenteditable]']
  .map((field) => `${field}:not([disabled], [tabindex="-1"])`)
  .join();

/** Where somebody starts who opens a window to fill something in. */
export const firstField = (window: Element): HTMLElement | null => window.querySelector(FIELDS);
