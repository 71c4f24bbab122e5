/*
 * Draws a file as a row, with its day in front where a new day starts. DriveFileList compares
 * neighbours by the same `dateOf` that the row hands to Day, so grouping and label agree. The row
 * keeps no state: the checkbox reports its index, the button its file, and the list answers with
 * new props. As it is memoized, it is drawn again only when a prop or something its hooks read has
 * changed.
 */
import { memo } from 'react';
import { dayjs } from '@/core/formats';
import { About } from '@/ui/button/About';
import { IconButton } from '@/ui/button/IconButton';
import { formatBytes } from '@/ui/formats/files';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { type DriveFile, TRASH_DAYS } from '../DriveFile';
import { restore } from './driveActions';

/** The day under which a file stands: in the trash, when it was thrown away. */
export const dateOf = ({ added_to_trash_at, created_at }: DriveFile) =>
  new Date(added_to_trash_at ?? created_at ?? 0);

/** "14 Today", "9 Thu", "30 Sep". */
function Day({ date }: { date: Date }) {
  const day = dayjs(date);
  // Both sides are cut to the start of their day, so calendar days are counted and not spans of 24
  // hours: a file from 23:50 yesterday has age 1 at 00:10.
  const age = dayjs().startOf('day').diff(day.startOf('day'), 'day');
  // A weekday is clear only within a week: age 6 gives the weekday, age 7 the month, and the year
  // is added if it isn't the current one. Age 0 never shows its form, as "Today" takes its place.
  const form = age < 7 ? 'ddd' : day.isSame(dayjs(), 'year') ? 'MMM' : 'MMM YYYY';
  return (
    <span className="book__name drive-row__day">
      <span className="title">{day.format('D')}</span>{' '}
      <span className="small quiet">{age === 0 ? <Text id="meetings.tabs.today" /> : day.format(form)}</span>
    </span>
  );
}

type Props = {
  file: DriveFile;
  /**
   * Place in the list's current array; it is also written to `data-row`, by which the list finds
   * the row to focus.
   */
  index: number;
  /** The first of its day. */
  startsDay: boolean;
  isChosen: boolean;
  isOpen: boolean;
  /**
   * `reaches` is true when Shift was held during the click.
   */
  onToggle: (index: number, reaches: boolean) => void;
  onOpen: (file: DriveFile) => void;
};

/** One file of a list. What can be done with it stands beside the list. */
export const FileRow = memo(({ file, index, startsDay, isChosen, isOpen, onToggle, onOpen }: Props) => {
  const say = useMessage();
  const { filename, size, participant, added_to_trash_at, presentation_status, recording_id } = file;
  const isWorking = presentation_status === 'processing';
  // The button that opens the file must stay the first button in the row, since the list's
  // keyboard handling focuses the first one it finds. React raises a checkbox's change from the
  // native click, which is why the event carries `shiftKey`. `aria-current` becomes undefined
  // instead of false, which leaves the attribute out.
  return (
    <About>
      {(nameId) => (
        <div className={startsDay ? 'drive-row drive-row--first' : 'drive-row'} data-row={index}>
          {startsDay && <Day date={dateOf(file)} />}
          <div className="entry drive-row__entry fs-exclude" aria-current={isOpen || isChosen || undefined}>
            <div className="entry__line">
              <label className="pick">
                <input
                  type="checkbox"
                  className="tick"
                  tabIndex={-1}
                  checked={isChosen}
                  aria-label={say('drive_file.select', { name: filename })}
                  onChange={({ nativeEvent }) => onToggle(index, (nativeEvent as MouseEvent).shiftKey)}
                />
                <Icon name={recording_id ? 'play' : file.icon} />
              </label>
              <button
                type="button"
                className="entry__main"
                aria-expanded={isOpen}
                onClick={() => onOpen(file)}
              >
                <span className="entry__name" id={nameId} dir="auto">
                  {filename}
                </span>
                {added_to_trash_at ? (
                  <span className="small quiet">
                    <Text
                      id="drive_file.gone_in"
                      values={{ time: dayjs(added_to_trash_at).add(TRASH_DAYS, 'day').fromNow() }}
                    />
                  </span>
                ) : (
                  participant && <span className="small quiet">{participant.name}</span>
                )}
              </button>
              <span className="entry__end">
                {isWorking ? <Text id="drive_file.processing" /> : formatBytes(size, 1)}
              </span>
              {added_to_trash_at && (
                <span className="entry__actions">
                  <IconButton
                    icon="undo"
                    size="small"
                    label={say('drive_file.tooltip.restore')}
                    onClick={() => void restore([file])}
                  />
                </span>
              )}
            </div>
          </div>
        </div>
      )}
    </About>
  );
});
