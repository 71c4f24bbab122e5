/** What is typed while the finder is still on its way belongs to it, and not to a message that was being written. */
const MOST_MS = 3_000;
let keys: string[] = [];
let stop: (() => void) | undefined;

const keep = (event: KeyboardEvent) => {
  const { key, ctrlKey, metaKey, isComposing } = event;
  if (ctrlKey || metaKey || isComposing || (key !== 'Enter' && key.length > 1)) return;
  event.preventDefault();
  event.stopPropagation();
  keys.push(key);
};

export function keepTyped(): void {
  stop?.();
  keys = [];
  window.addEventListener('keydown', keep, true);
  const timer = setTimeout(() => stop?.(), MOST_MS);
  stop = () => {
    clearTimeout(timer);
    window.removeEventListener('keydown', keep, true);
    stop = undefined;
  };
}

/** The words, and whether they were meant to lead on already. */
export function takeTyped(): { words: string; isDone: boolean } {
  stop?.();
  const end = keys.indexOf('Enter');
  const words = (end < 0 ? keys : keys.slice(0, end)).join('');
  keys = [];
  return { words, isDone: end >= 0 };
}
