import { get, set } from 'idb-keyval';
import { KeyValueKeys } from '@/core/constants';
import { errorReporter } from '@/core/errors';

type Saved = Record<string, boolean>;

/** The overrides that a person chose, by flag name, kept across visits. Changes are made one after another. */
export class SavedFeatures {
  #last: Promise<unknown> = Promise.resolve();

  read(): Promise<Saved> {
    return this.change(() => undefined);
  }

  /** Reads, lets the caller change the record, and writes it back when the caller answers true. */
  change(edit: (saved: Saved) => true | undefined): Promise<Saved> {
    const next = this.#last.then(async () => {
      const saved: Saved = await get<Saved>(KeyValueKeys.FEATURES).then(
        (held) => ({ ...held }),
        (error) => {
          errorReporter.sendError('stores/Features#readSavedFeatures', error);
          return {};
        },
      );
      if (edit(saved))
        await set(KeyValueKeys.FEATURES, saved).catch((error) =>
          errorReporter.sendError('stores/Features#writeSavedFeatures', error),
        );
      return saved;
    });
    this.#last = next;
    return next;
  }
}
