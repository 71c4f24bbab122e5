import type { Data } from '../ground/area';

const source = (id: number, display_name: string): Data['videoSources']['sources'][number] => ({
  id,
  position: id,
  display_name,
  // cameras of a kind are numbered from 0
  device_label_regex: `\\D${id - 1}( \\(.*\\))?$`,
  aspect_ratio: 16 / 9,
  flip_x: false,
  flip_y: false,
});

/** One host's meetings are held in a room with three cameras. */
export const seedVideoSources = (): Data['videoSources'] => ({
  hosts: [21],
  sources: [source(1, 'Speaker'), source(2, 'Table'), source(3, 'Whole room')],
});
