/** How much is on its way that ends with the page. */
let going = 0;
/** Where nobody closes a window, there is nobody to ask. */
const page: Partial<Pick<Window, 'addEventListener' | 'removeEventListener'>> = globalThis;
const ask = (event: BeforeUnloadEvent) => event.preventDefault();

function follow(change: 1 | -1): void {
  going += change;
  if (going === 0) page.removeEventListener?.('beforeunload', ask);
  else page.addEventListener?.('beforeunload', ask);
}

/** Does work that would be lost with the page, such as sending a file: browsers ask people who close it meanwhile. */
export async function keepPage<T>(work: () => Promise<T>): Promise<T> {
  follow(1);
  try {
    return await work();
  } finally {
    follow(-1);
  }
}

const begun = new Set<() => boolean>();

/** Names what outlives its screen and ends with the page, such as words begun in another room of the chat. */
export const keepPageWhile = (isThere: () => boolean): void => void begun.add(isThere);

/** Whether something would be lost with the page, wherever people go in it. */
export const isPageKept = (): boolean => going > 0 || [...begun].some((isThere) => isThere());
