import { startOfScreen } from '../layout/startOfScreen';
import { Text } from '../text';
import './skip-link.css';

/** Past the menus, to where the page itself begins. It stands first in a frame's menu, and only the keyboard meets it. */
export const SkipLink = () => (
  <button type="button" className="skip-link" onClick={() => startOfScreen()?.focus()}>
    <Text id="buttons.skip_menus" />
  </button>
);
