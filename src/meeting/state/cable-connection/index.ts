export { QuenzoWebsocketStore } from './QuenzoWebsocketStore';
export { UpdateClientsChannel } from './UpdateClientsChannel';
