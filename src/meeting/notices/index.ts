export { RoomNotices } from './RoomNotices';
