import { get, set } from 'idb-keyval';
import { KeyValueKeys } from '@/core/constants';
import { errorReporter } from '@/core/errors';
import { Mutex } from '@/core/platform';

type Saved = Record<string, boolean>;

/** The overrides that a person chose, by flag name, kept across visits. Changes are made one after another. */
export class SavedFeatures {
  readonly #turn = new Mutex('saved features');

  /** Reads, lets the caller change the record, and writes it back when the caller answers true. */
  change(edit: (saved: Saved) => true | undefined): Promise<Saved> {
    return this.#turn.run(async () => {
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
  }
}
