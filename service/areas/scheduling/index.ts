/*
 * Defines the area for series, which begins with an empty list.
 */
import { defineArea } from '../../ground/area';
import './Series';

export default defineArea({
  name: 'series',
  seed: () => [],
  start() {},
});
