import { LocalKeys } from '@/core/constants';
import { Logger } from '@/core/errors/Logger';
import { Platform } from '@/core/platform/Platform';
import { Dispatcher } from './Dispatcher';

/** Prints what happens, for as long as the browser's storage holds any text under this key. */
Dispatcher.onDelivery = ({ type }) => {
  if (Platform.getLocalValue(LocalKeys.LOG_DISPATCHED_EVENTS)) Logger.debug('Dispatcher:', type);
};
