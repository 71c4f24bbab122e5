import { get, set } from 'idb-keyval';
import { KeyValueKeys } from '@/core/constants';
import { errorReporter } from '@/core/errors';
import { Mutex } from '@/core/platform';

type Saved = Record<string, boolean>;

/** The in-call view that a saved override of earlier versions stands for. */
export type SavedInCallView = 'gallery' | 'tiles-bottom';

const FORMER_GALLERY_FLAG = 'FEATURE_FLAG_GALLERY_MODE';

/** The overrides that a person chose, by flag name, kept across visits. Changes are made one after another. */
class SavedFeatures {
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
  /** All overrides. One of earlier versions is an in-call view by now: it is given once, and forgotten. */
  async load(): Promise<{ saved: Readonly<Saved>; view?: SavedInCallView }> {
    let view: SavedInCallView | undefined;
    const saved = await this.change((held) => {
      const gallery = held[FORMER_GALLERY_FLAG];
      if (gallery === undefined) return undefined;
      delete held[FORMER_GALLERY_FLAG];
      view = gallery ? 'gallery' : 'tiles-bottom';
      return true;
    });
    return { saved, ...(view && { view }) };
  }
}

export const savedFeatures = new SavedFeatures();
