import { Paths } from '@/core/constants';
import { DialInNumberActions, DialInNumbersStore, DialInNumberTable } from '@/dashboard/dial-in-numbers';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { Page, PageHead } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { Text } from '@/ui/text';

/** Every number by which people can call in, for whoever got an invitation. */
export function DialInNumbersPage() {
  return (
    <>
      <TopBar brand={<BrandLogo href={Paths.START} />} />
      <Page kind="narrow">
        <PageHead title={<Text id="dial_in_numbers.title" />} />
        <DataFetcher
          fetchAction={() => DialInNumberActions.getAccountNumbers()}
          waitForEvents={[{ store: DialInNumbersStore, event: 'INDEX' }]}
        >
          <DialInNumberTable />
        </DataFetcher>
      </Page>
    </>
  );
}
