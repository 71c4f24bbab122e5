export { BannerId, banners } from './banners';
export { RoomNotices } from './RoomNotices';
