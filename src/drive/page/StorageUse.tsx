/*
 * Shows the space used as a link, with a popover that splits it by kind and tells what is left.
 * The figures are only read here, from the last answer in the store; DrivePage has them fetched
 * and clears them. Until they are there, an empty span is drawn in their place.
 */
import { type CSSProperties, useMemo } from 'react';
import { Link as RouterLink } from 'react-router';
import { Paths } from '@/core/constants';
import { useShallowEqualSelector } from '@/core/slices';
import { formatBytes } from '@/ui/formats/files';
import { Link } from '@/ui/link/Link';
import { Popover, PopoverAnchor, PopoverBody } from '@/ui/popover';
import { Text } from '@/ui/text';
import { DriveFileType } from '../DriveFile';
import { StorageSizeResource } from '../storage';

/**
 * Made once for the module, so that each render passes the same selector.
 */
const last = StorageSizeResource.getLast();

/** How much room one's files take; a press says what for, and how much is left. */
export function StorageUse() {
  const storage = useShallowEqualSelector(last);
  // Pairs of kind and size in the order they are drawn. The trash isn't among them; it gets its
  // own line below, and only if it holds something.
  const kinds = useMemo(
    () =>
      storage &&
      ([
        [DriveFileType.RECORDINGS, storage.recordings_size],
        [DriveFileType.CONTENT_LIBRARY, storage.content_library_size],
        [DriveFileType.SHARED_DURING_MEETINGS, storage.shared_during_meetings_size],
      ] as const),
    [storage],
  );
  if (!storage || !kinds) return <span className="drive__room" />;
  const { total_size, trash_size, storage_limit } = storage;
  // Zero or less counts as full, so a negative rest is never printed.
  const left = storage_limit - total_size;
  // Measured against the larger of limit and use, so the bars keep their proportions beyond the
  // limit. With a limit of 100 and 160 in use, a kind of 80 fills 50%; with only 40 in use, a kind
  // of 25 fills 25%.
  const share = (size: number) =>
    ({ '--value': `${Math.min(100, (100 * size) / Math.max(storage_limit, total_size))}%` }) as CSSProperties;
  return (
    <span className="drive__room">
      <PopoverAnchor placement="bottom start">
        <Link className="small">
          <Text id="drive.used" values={{ size: formatBytes(total_size, 1) }} />
        </Link>
        <Popover size="small">
          <PopoverBody className="drive-room">
            <p className="title">
              {left > 0 ? (
                <Text
                  id="drive.left"
                  values={{ left: formatBytes(left, 1), limit: formatBytes(storage_limit, 1) }}
                />
              ) : (
                <Text id="drive.full" />
              )}
            </p>
            <ul>
              {kinds.map(([kind, size]) => (
                <li key={kind} className="drive-room__kind" style={share(size)}>
                  <Text id={`drive.tabs.${kind}`} />{' '}
                  <span className="small quiet">{formatBytes(size, 1)}</span>
                </li>
              ))}
            </ul>
            <p className="small quiet">
              <Text id="drive.trash_storage.tooltip" />
            </p>
            {trash_size > 0 && (
              <p className="small">
                <RouterLink to={`${Paths.DRIVE}/${DriveFileType.TRASH}`}>
                  <Text id="drive.tabs.trash" />
                </RouterLink>{' '}
                {formatBytes(trash_size, 1)}
              </p>
            )}
          </PopoverBody>
        </Popover>
      </PopoverAnchor>
    </span>
  );
}
