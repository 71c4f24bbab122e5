/*
 * Renders alerts of each listed type, then a notification bar, toast buttons and badges. The
 * alerts are mapped from one array, while the toasts are raised by calls from click handlers and
 * are not part of this component's output. StyleGuide places the ToastContainer on the same page.
 */
import { Alert, type AlertType } from '../alert/Alert';
import { Badge } from '../badge/Badge';
import { NotificationBar } from '../bar/NotificationBar';
import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { Toasts } from '../toast';

/**
 * The annotation makes a misspelt type fail to compile, but it does not demand completeness: a
 * type added to AlertType shows up here only once it is listed. Each entry is also the React key,
 * so none may appear twice.
 */
const types: AlertType[] = ['info', 'success', 'warning', 'error', 'accent', 'muted'];

/**
 * No state is kept here: `open` is a constant, and closing the closable alert or the bar is not
 * reported back to this component. A badge that shows a bare number also gets a label, such as "3
 * unread", to say what is being counted.
 */
export function Notices() {
  return (
    <>
      <Card title="Alert Types" id="alert_types">
        <div className="stack stack--tight">
          {types.map((type) => (
            <Alert
              key={type}
              open
              type={type}
              message={
                <>
                  This is an example alert, of type: <b>{type}</b>
                </>
              }
            />
          ))}
          <h3 className="strong">Closable Alerts</h3>
          <Alert
            open
            closable
            message="Alerts can be closable. They then carry an X button to the right of the message."
          />
        </div>
      </Card>
      <Card title="Notification Bar, toasts and badges">
        <div className="stack">
          <NotificationBar size="small" message="Your trial ends tomorrow." button="Upgrade" closable />
          <div className="line line--wrap">
            <Button look="tertiary" onClick={() => Toasts.success('Copied to clipboard')}>
              Success
            </Button>
            <Button look="tertiary" onClick={() => Toasts.error('The file could not be sent')}>
              Error
            </Button>
            <Button look="tertiary" onClick={() => Toasts.warn('Your connection is slow')}>
              Warning
            </Button>
          </div>
          <div className="line">
            <Badge kind="live">in progress</Badge>
            <Badge kind="count" label="3 unread">
              3
            </Badge>
            <Badge kind="waiting" label="2 waiting">
              2
            </Badge>
            <Badge>disabled</Badge>
          </div>
        </div>
      </Card>
    </>
  );
}
