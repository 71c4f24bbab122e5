/*
 * Renders a drop zone, an empty state and a loading placeholder. Only the drop zone reacts: it
 * passes the dropped files to a handler that reads their names and nothing of their contents.
 */
import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { DropZone } from '../drop/DropZone';
import { Empty } from '../empty/Empty';
import { Skeleton } from '../loading/Skeleton';

/**
 * Dropping a.txt and b.txt gives "a.txt, b.txt" in a browser alert, which blocks the page until it
 * is dismissed. The skeletons sit inside the class names of a person row, so the placeholder takes
 * its layout from there; their widths of 60% and 40% suggest two lines of unequal length.
 */
export function Places() {
  return (
    <>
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
