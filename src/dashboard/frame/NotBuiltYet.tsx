import { Empty } from '@/ui/empty/Empty';
import { Page, PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';

/** A page that is still being built says so. */
export const PageNotBuiltYet = () => (
  <Page>
    <PageHead title={<Text id="not_built_yet.heading" />} note={<Text id="not_built_yet.description" />} />
  </Page>
);

/** The same for a part of a page. */
export const PartNotBuiltYet = () => (
  <Empty
    icon="cube"
    title={<Text id="not_built_yet.heading" />}
    note={<Text id="not_built_yet.description" />}
  />
);
