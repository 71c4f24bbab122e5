import { Icon } from '../icon/Icon';
import { Text } from '../text';
import './drop-sheet.css';

/** A sheet over a place that takes files, while some hang above it. */
export const DropSheet = () => (
  <div className="drop-sheet">
    <Icon name="file" />
    <p className="strong">
      <Text id="label.upload_file" />
    </p>
  </div>
);
