import { type ReactElement, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { AboutContext } from '../button/About';
import { Button } from '../button/Button';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { useMessage } from '../text';
import { FileInput } from './FileInput';
import { useFileDrop } from './useFileDrop';
import './drop.css';

type Props = {
  /** Files that were dropped or chosen; never an empty list. */
  onDrop: (files: File[]) => void;
  /** Called when none of the offered files is one that it takes. Without it the note turns into an error. */
  onRefuse?: () => void;
  /** Looks into a file whose name says little, before it is taken. */
  isFit?: (file: File) => Promise<boolean>;
  title: ReactNode;
  note?: ReactNode;
  /** What the button says. */
  browse?: ReactNode;
  /** As a file input takes it: "image/*,.csv". Other files are left out. */
  accept?: string;
  /** Opens the device's dialog at once: somebody has just pressed a button for another file. */
  isAsked?: boolean;
  multiple?: boolean;
  /** An icon's name, or a picture of the caller's. */
  icon?: IconName | ReactElement;
  /** The picture that is there now. */
  preview?: string | null;
  /** Offers to take that picture away. */
  onDelete?: () => void;
  disabled?: boolean;
  loading?: boolean;
  id?: string;
  className?: string;
  children?: ReactNode;
};

const accepted = (file: File, accept?: string) =>
  !accept ||
  accept.split(',').some((entry) => {
    const kind = entry.trim().toLowerCase();
    if (kind.startsWith('.')) return file.name.toLowerCase().endsWith(kind);
    return kind.endsWith('/*') ? file.type.startsWith(kind.slice(0, -1)) : file.type === kind;
  });

/** Takes files that are dragged onto it, or chosen with its button. */
export function DropZone({
  onDrop,
  onRefuse,
  isFit,
  title,
  note,
  browse,
  accept,
  isAsked = false,
  multiple = false,
  icon = 'picture',
  preview,
  onDelete,
  disabled = false,
  loading = false,
  id,
  className,
  children,
}: Props) {
  const say = useMessage();
  const input = useRef<HTMLInputElement>(null);
  const name = useId();
  const busy = disabled || loading;
  useEffect(() => {
    if (isAsked) input.current?.click();
  }, [isAsked]);

  const [hasRefused, setRefused] = useState(false);

  const end = (files: File[], offered: readonly File[]) => {
    setRefused(offered.length > 0 && !files.length);
    if (files.length) onDrop(files);
    else if (offered.length) onRefuse?.();
  };
  const take = (offered: readonly File[]) => {
    const files = offered.filter((file) => accepted(file, accept)).slice(0, multiple ? undefined : 1);
    if (busy) return;
    if (!isFit) end(files, offered);
    else
      void Promise.all(files.map(isFit)).then((fit) =>
        end(
          files.filter((_, index) => fit[index]),
          offered,
        ),
      );
  };
  // Files are caught also while it is busy: the browser would leave the page and open the file.
  const { isOver, zone } = useFileDrop(take);

  return (
    <section
      id={id ?? name}
      className={classes('drop', isOver && !busy && 'active', className)}
      aria-label={say('aria-label.dropzone')}
      // both: a page may have several
      aria-labelledby={`${id ?? name} ${name}-title`}
      aria-busy={loading}
      {...zone}
    >
      {preview ? (
        <img className="drop__preview" src={preview} alt="" />
      ) : typeof icon === 'string' ? (
        <Icon name={icon} />
      ) : (
        icon
      )}
      <p id={`${name}-title`} className="strong">
        {title}
      </p>
      {note &&
        (hasRefused && !onRefuse ? (
          <p className="small drop__refused" role="alert">
            {note}
          </p>
        ) : (
          <p className="small quiet">{note}</p>
        ))}
      {children}
      <AboutContext value={`${name}-title`}>
        <div className="drop__buttons">
          <Button look="tertiary" disabled={busy} onClick={() => input.current?.click()}>
            {loading ? say('buttons.loading') : (browse ?? say('buttons.select_file'))}
          </Button>
          {preview && onDelete && (
            <Button look="clear" disabled={busy} icon="trash" onClick={onDelete}>
              {say('buttons.remove')}
            </Button>
          )}
        </div>
      </AboutContext>
      <FileInput ref={input} accept={accept} multiple={multiple} onFiles={take} />
    </section>
  );
}
