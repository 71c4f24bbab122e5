import { RequestHelper } from '@/core/requests';

let asked: Promise<number> | undefined;

/** How large a file may be, in bytes, as the service says. Where it doesn't, it decides when the file comes. */
export function uploadLimit(): Promise<number> {
  asked ??= RequestHelper.getJSON<{ size: number }>('/drive_files/limits').then(
    ({ size }) => size,
    () => {
      asked = undefined;
      return Number.POSITIVE_INFINITY;
    },
  );
  return asked;
}
