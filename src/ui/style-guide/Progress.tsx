import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { DropZone } from '../drop/DropZone';
import { Empty } from '../empty/Empty';
import { Loading } from '../loading/Loading';
import { Skeleton } from '../loading/Skeleton';
import { Level } from '../progress/Level';
import { ProgressBar } from '../progress/ProgressBar';

const variants = ['primary', 'accent', 'success', 'info', 'warning', 'error'] as const;

export function Progress() {
  return (
    <>
      <Card title="Progress Bars" id="progress_bars">
        <div className="stack list-all">
          <ProgressBar amount={75} total={100} label="Progress Bar Label" note="Progress Bar Footer Note" />
          <ProgressBar
            style="indeterminate"
            animate
            amount={75}
            total={100}
            label="(Animated) Progress Bar:"
          />
          <ProgressBar style="indeterminate" animate label="Indeterminate Progress Bar:" />
          <ProgressBar
            className="progress--small"
            amount={75}
            total={100}
            label="A Small Progress Bar (class=progress--small)"
          />
          <ProgressBar
            className="progress--xsmall"
            amount={75}
            total={100}
            label="An Extra Small Progress Bar (class=progress--xsmall)"
          />
          {variants.map((style) => (
            <ProgressBar key={style} style={style} amount={75} total={100} label={`Variant: ${style}`} />
          ))}
          <Level value={0.62} label="Your voice" />
        </div>
      </Card>
      <Card title="Spinner" id="spinner">
        <Loading />
      </Card>
      <Card title="Drop Zone" id="drop_zone">
        <div className="stack">
          <p>
            Drop zones take files that are dragged onto them. They may hold buttons and text, and look as
            their place wants it.
          </p>
          <DropZone
            className="form__drag-drop clickable"
            icon="file"
            multiple
            title="Drag files"
            note="OR"
            browse="Browse Computer"
            onDrop={(files) => alert(`You dropped some files: ${files.map(({ name }) => name).join(', ')}`)}
          />
        </div>
      </Card>
      <Card title="Nothing here, not here yet">
        <div className="stack stack--wide">
          <Empty icon="calendar" title="No meetings scheduled today">
            <Button look="tertiary">Schedule</Button>
          </Empty>
          <div className="person">
            <Skeleton className="avatar" />
            <div className="row__main stack stack--tight">
              <Skeleton width="60%" />
              <Skeleton width="40%" />
            </div>
          </div>
        </div>
      </Card>
    </>
  );
}
