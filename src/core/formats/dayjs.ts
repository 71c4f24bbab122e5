import dayjs from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { followDateLanguage } from './dateLanguage';

function withPlugins() {
  for (const plugin of [utc, timezone, advancedFormat, localizedFormat, relativeTime]) dayjs.extend(plugin);
  followDateLanguage((language) => dayjs.locale(language));
  return dayjs;
}

/** The date library with what the client's patterns need: zones, "z", "LL" and relative texts. */
const zonedDayjs = /* @__PURE__ */ withPlugins();

export { zonedDayjs as dayjs };
