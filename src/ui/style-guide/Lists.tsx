/*
 * Renders three cards: clickable rows and list items, a long virtual list, and times, tags and
 * HTML content. The data is fixed and there is no state, so clicks lead to an empty handler. The
 * only input that differs between renders is the clock, read for the relative time.
 */
import { Card } from '../card/Card';
import { HtmlContent } from '../html/HtmlContent';
import { List, ListItem, Row } from '../list';
import { VirtualList } from '../list/VirtualList';
import { TagsList } from '../tags/TagsList';
import { ElapsedTime } from '../time/ElapsedTime';
import { RelativeTime } from '../time/RelativeTime';

/**
 * In milliseconds, to be added to Date.now(): two hours ahead is 7,200,000.
 */
const hour = 3_600_000;
/**
 * The weights run from 1 down to 0, so `scale` is shown over both ends. There are four tags
 * against a `limit` of 3, so the limit has something to act on.
 */
const tags = [
  { label: 'budget', weight: 1 },
  { label: 'checkout', weight: 0.6 },
  { label: 'october', weight: 0.3 },
  { label: 'lisbon', weight: 0 },
];
/**
 * Given to the rows so that they have a click handler, though a click changes nothing.
 */
const nothing = () => {};

/**
 * The row renderer gets an index that starts at 0 and adds 1 for display, so index 0 reads "Row 1"
 * and the last, 9,999, reads "Row 10000". Date.now() is read again on each render, which moves the
 * meeting's time along with it.
 */
export function Lists() {
  return (
    <>
      <Card title="Rows">
        <Row icon="sign-in" title="Sign in" note="Sign in or sign up for a new account" onClick={nothing} />
        <Row
          icon="calendar"
          title="Join a meeting"
          note="Enter access code to join a meeting"
          onClick={nothing}
        />
        <List className="list--bordered">
          <ListItem selectable onClick={nothing}>
            Meeting details
          </ListItem>
          <ListItem selectable active onClick={nothing}>
            Recordings
          </ListItem>
          <ListItem color="muted">Not for you</ListItem>
        </List>
      </Card>
      <Card title="10,000 rows">
        <div className="guide__rows">
          <VirtualList
            aria-label="Numbers"
            rowCount={10_000}
            rowRenderer={({ index }) => <div className="item">Row {index + 1}</div>}
          />
        </div>
      </Card>
      <Card title="Times and tags">
        <div className="stack">
          <p>
            <ElapsedTime />, and a meeting <RelativeTime time={Date.now() + 2 * hour} />
          </p>
          <TagsList tags={tags} scale limit={3} highlighted={['<b>budget</b>']} onTagClick={nothing} />
          <HtmlContent html="A site's own words, with <b>marks</b> and <a href='https://example.com/'>links</a>." />
        </div>
      </Card>
    </>
  );
}
