import { Empty } from '@/ui/empty/Empty';
import { Page } from '@/ui/frames/Page';
import { Text } from '@/ui/text';

/** Inside a page: says of a part that is still being built that it is. */
export const PartNotHereYet = () => (
  <Empty
    icon="cube"
    title={<Text id="not_built_yet.heading" />}
    note={<Text id="not_built_yet.description" />}
  />
);

/** The same for a whole page. */
export const NotHereYet = () => (
  <Page kind="narrow">
    <PartNotHereYet />
  </Page>
);
