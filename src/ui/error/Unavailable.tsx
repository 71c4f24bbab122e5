import { Empty } from '../empty/Empty';
import { Text } from '../text';
import './error.css';

/** In place of a part of the page that couldn't be drawn. What is around it goes on. */
export const Unavailable = () => (
  <Empty className="unavailable" icon="warning" title={<Text id="errors.generic_error" />} />
);
