import { defineArea } from '../../ground/area';
import { featureRules } from '../features';

const CAPTIONS = 92;

/** Writes down what is said. Not yet: the browser that listens comes first. */
export default defineArea({
  start(service) {
    featureRules.of(service).add((features) => void features.delete(CAPTIONS));
  },
});
