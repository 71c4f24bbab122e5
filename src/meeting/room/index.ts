import '@/ui/icon/shapes';

export { MeetingCallLoader } from './MeetingCallLoader';
