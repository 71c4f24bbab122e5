import { type DragEvent, type ReactNode, useRef, useState } from 'react';
import { Button } from '../button/Button';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import { useMessage } from '../text';
import './drop.css';

type Props = {
  /** Files that were dropped or chosen; never an empty list. */
  onDrop: (files: File[]) => void;
  title: ReactNode;
  note?: ReactNode;
  /** What the button says. */
  browse?: ReactNode;
  /** As a file input takes it: "image/*,.csv". Other files are left out. */
  accept?: string;
  multiple?: boolean;
  icon?: IconName;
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
  title,
  note,
  browse,
  accept,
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
  // Entering an inner element comes before leaving the outer one.
  const depth = useRef(0);
  const [over, setOver] = useState(false);
  const busy = disabled || loading;

  const take = (list: FileList | null) => {
    const files = [...(list ?? [])]
      .filter((file) => accepted(file, accept))
      .slice(0, multiple ? undefined : 1);
    if (files.length && !busy) onDrop(files);
  };
  const follow = (step: number) => (event: DragEvent) => {
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    depth.current = Math.max(0, depth.current + step);
    setOver(depth.current > 0 && !busy);
  };

  return (
    <section
      id={id}
      className={classes('drop', over && 'active', className)}
      aria-label={say('aria-label.dropzone')}
      aria-busy={loading}
      onDragEnter={follow(1)}
      onDragOver={follow(0)}
      onDragLeave={follow(-1)}
      onDrop={(event) => {
        event.preventDefault();
        depth.current = 0;
        setOver(false);
        take(event.dataTransfer.files);
      }}
    >
      {preview ? <img className="drop__preview" src={preview} alt="" /> : <Icon name={icon} />}
      <p className="strong">{title}</p>
      {note && <p className="small quiet">{note}</p>}
      {children}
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
      <input
        ref={input}
        type="file"
        hidden
        accept={accept}
        multiple={multiple}
        onChange={(event) => {
          take(event.target.files);
          // The same file can be chosen again.
          event.target.value = '';
        }}
      />
    </section>
  );
}
