import { Loading } from './Loading';

/** Fills the page while something arrives. What comes quickly is never preceded by it. */
export function LoadingScreen() {
  return (
    <div className="loading__body loading__body--page" aria-busy="true">
      <Loading centered delay={300} />
    </div>
  );
}
