import './actionLog';

export type { Action, ActionPayloads, ActionType, AnyAction, Nothing } from './actions';
export { ActionDispatcher, Dispatcher, type DispatchToken, dispatch } from './Dispatcher';
export { type Arguments as EventArguments, Emitter, type EventMap, type Listener } from './Emitter';
export { type Emit, type Handlers, Store, type StoreEvents } from './Store';
export { useStore } from './useStore';
