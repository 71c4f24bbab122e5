import { type ComponentType, useEffect, useState } from 'react';
import { Loading } from '@/ui/loading/Loading';

/**
 * A panel whose code comes late, but before somebody opens it where there is time.
 *
 * React's own `lazy` won't do in a room: what `Suspense` has held back is drawn when nothing else is, and in a call
 * something is drawn all the time. On a busy machine the panel stayed empty for half a minute.
 */
export class LatePanel {
  readonly #load: () => Promise<ComponentType>;
  #content: ComponentType | undefined;

  constructor(load: () => Promise<ComponentType>) {
    this.#load = load;
  }

  fetch = async (): Promise<ComponentType> => {
    this.#content ??= await this.#load();
    return this.#content;
  };

  Content = () => {
    const [{ Content, error }, setFetched] = useState<{ Content?: ComponentType; error?: unknown }>({
      Content: this.#content,
    });
    useEffect(() => {
      if (Content) return undefined;
      let isWanted = true;
      this.fetch().then(
        (fetched) => isWanted && setFetched({ Content: fetched }),
        (problem) => isWanted && setFetched({ error: problem }),
      );
      return () => {
        isWanted = false;
      };
    }, [Content]);
    if (error) throw error;
    return Content ? <Content /> : <Loading centered />;
  };
}
