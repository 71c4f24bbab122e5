import type { MessageFormatElement } from '@formatjs/icu-messageformat-parser';

/** Texts by their ids: a pattern as written, or as the build has parsed it. An empty text counts as none. */
export type MessageTable = Readonly<Record<string, string | MessageFormatElement[]>>;

/** The texts of one language. What the administration console says too is `common`, the screens' own is `app`. */
export interface MessageCatalogue {
  readonly locale: string;
  readonly common: MessageTable;
  readonly app: MessageTable;
}

export type Load = () => Promise<MessageCatalogue>;

/** A catalogue in two parts: what the first screens say, and all the rest. */
export interface DefaultCatalogue {
  readonly first: MessageCatalogue;
  /** What the page says by which somebody has come in: there the rest can wait until people look at it. */
  readonly page?: Load | undefined;
  readonly rest: Load;
}

export interface ExtraCatalogue {
  readonly first: Load;
  readonly page?: Load | undefined;
  readonly rest: Load;
  /** The date library's data for the language. */
  dates(): Promise<unknown>;
}

/** A language that all the client is translated into. */
export interface Translation extends ExtraCatalogue {
  /** What only the administration console says. */
  console(): Promise<MessageTable>;
}
