import {
  type ComponentProps,
  type ComponentType,
  createContext,
  lazy,
  startTransition,
  use,
  useCallback,
  useEffect,
  useMemo,
  useReducer,
} from 'react';
import { RequestHelper } from '@/core/requests';
import { OutOfReach } from '../error/OutOfReach';
import { fetchLostStyles } from './fetchLostStyles';

// biome-ignore lint/suspicious/noExplicitAny: each screen has properties of its own, which are kept
type Screen = ComponentType<any>;

const Asking = createContext({ times: 0, again: () => {} });

/** In place of a screen that didn't arrive. The next press on its link asks for it again. */
function LostScreen() {
  const { times, again } = use(Asking);
  useEffect(() => RequestHelper.listen(again), [again]);
  return <OutOfReach goOn={again} isPart isSecondTry={times > 0} />;
}

type Module = { default: Screen };

/** The one kind of promise whose outcome React takes while it draws. */
const atOnce = (module: Module) =>
  // biome-ignore lint/suspicious/noThenProperty: see above
  ({ then: (take: (module: Module) => void) => take(module) }) as Promise<Module>;

/**
 * A screen that is fetched when its route is first used: `lazyScreen(() => import('./DashboardApp'), 'DashboardApp')`.
 * `Suspense` holds it back until then; for a part of a page that may show during a call take `late`.
 * What was fetched before is drawn at once: React would show the loading screen, and leave that for 300 ms.
 */
export function lazyScreen<K extends string, M extends Record<K, Screen>>(load: () => Promise<M>, name: K) {
  let isLost = false;
  let here: Module | undefined;
  /** Gets the code before the route is used. */
  const fetch = async () => {
    here = { default: (await load())[name] };
    return here;
  };
  const fetchOrTell = () =>
    fetch().catch(() => {
      isLost = true;
      return { default: LostScreen };
    });
  const ask = () => lazy(() => (here ? atOnce(here) : fetchOrTell()));
  let Content = ask();
  /** React would remember for good that it didn't come. */
  const forget = () => {
    if (!isLost) return;
    isLost = false;
    fetchLostStyles();
    Content = ask();
  };

  // biome-ignore lint/correctness/noComponentHookFactories: once for each module, as with `lazy`
  function LazyScreen(props: ComponentProps<M[K]>) {
    const [times, count] = useReducer((before: number) => before + 1, 0);
    const again = useCallback(() => {
      forget();
      startTransition(count);
    }, []);
    useEffect(() => forget, []);
    return (
      <Asking value={useMemo(() => ({ times, again }), [times, again])}>
        <Content {...props} />
      </Asking>
    );
  }
  return Object.assign(LazyScreen, { fetch });
}
