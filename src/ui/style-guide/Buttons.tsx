/*
 * Draws a sample page of the buttons in three cards. The first two are built from the lists below,
 * where each entry serves as React key, as the prop being shown and as the button's own text, so
 * an entry may stand in its list just once. The third is written out by hand, for buttons with a
 * menu, an icon, or a disabled or loading state. Nothing here handles a click.
 */
import { Button, type ButtonSize, type ButtonType } from '../button/Button';
import { IconButton } from '../button/IconButton';
import { LoadingButton } from '../button/LoadingButton';
import { SplitButton } from '../button/SplitButton';
import { Card } from '../card/Card';
import { Menu, MenuItem } from '../menu';

/**
 * The type rejects a name that Button doesn't know, but a look missing from this list raises no
 * error: a new one has to be added by hand.
 */
const types: ButtonType[] = [
  'primary',
  'secondary',
  'tertiary',
  'success',
  'accent',
  'info',
  'warning',
  'error',
  'clear',
];
const sizes: ButtonSize[] = ['xxsmall', 'xsmall', 'small', 'medium', 'large', 'xlarge', 'xxlarge'];

export function Buttons() {
  return (
    <>
      <Card title="Button Types" id="button_types">
        <div className="line line--wrap">
          {types.map((type) => (
            <Button key={type} look={type}>
              {type}
            </Button>
          ))}
        </div>
      </Card>
      <Card title="Button Sizes" id="button_sizes">
        <div className="line line--wrap">
          {sizes.map((size) => (
            <Button key={size} size={size}>
              {size}
            </Button>
          ))}
        </div>
      </Card>
      <Card title="More Buttons">
        <div className="stack">
          <SplitButton
            size="large"
            icon="video-camera"
            label="Start meeting options"
            menu={
              <Menu>
                <MenuItem icon="video-arrow-solid">Share screen without audio</MenuItem>
                <MenuItem icon="volume-mute">Without audio</MenuItem>
              </Menu>
            }
          >
            Start
          </SplitButton>
          <div className="line line--wrap">
            <Button disabled>disabled</Button>
            <LoadingButton type="button" text="Save" loadingText="Saving..." loading />
            <IconButton icon="edit" label="Edit" />
            <IconButton icon="trash" label="Delete" disabled />
          </div>
        </div>
      </Card>
    </>
  );
}
