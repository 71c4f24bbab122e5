import { version } from '../../../package.json';

/** This build's tag, by which the service tells an open page that a newer one is out. */
export const RELEASE_TAG: string = import.meta.env?.VITE_RELEASE_TAG ?? `v${version}`;
