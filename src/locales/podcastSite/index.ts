import first from '../en/first';
import rest from '../en/rest';
import type { MessageCatalogue } from '../MessageCatalogue';
import app from './texts.json';

/**
 * What the public site of podcasts says, in English alone. It is a site of its own: neither the client nor the console
 * loads this. The client's own pages about podcasts have their texts in `en/app/podcasts.json`.
 */
export default {
  locale: 'en-US',
  common: { ...first.common, ...rest.common },
  app,
} satisfies MessageCatalogue as MessageCatalogue;
