import { version } from '../../../package.json';
import { defineArea } from '../../ground/area';

/** Tells every page which release is out; one that is older loads itself again. */
export default defineArea({
  start({ cable }) {
    cable.channel('ReloadChannel', {
      admit: (_, session) => session,
      joined: ({ push }) => push({ git_tag: process.env.VITE_RELEASE_TAG ?? `v${version}` }),
    });
  },
});
