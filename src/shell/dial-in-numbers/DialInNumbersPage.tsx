/*
 * Loads the call-in numbers through a DataFetcher and shows them in a table that reads
 * MeetingNumbersStore. The fetcher waits for that store's INDEX event.
 */
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { DialInNumberTable, MeetingNumberActions, MeetingNumbersStore } from '@/dial-in-numbers';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { Page, PageHead } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { Text, useMessage } from '@/ui/text';

/** Every number by which people can call in, for whoever got an invitation. `id` in the address names the meeting. */
export function DialInNumbersPage() {
  // Null when the address has no id; an empty one is treated alike, and the request then goes out
  // without parameters. With ?id=7 it carries conference_call_id 7.
  const id = new URLSearchParams(useLocation().search).get('id');
  const say = useMessage();
  return (
    <>
      <title>{say('dial_in_numbers.title')}</title>
      <TopBar brand={<BrandLogo href={Paths.START} />} />
      <Page kind="narrow">
        <PageHead title={<Text id="dial_in_numbers.title" />} />
        <DataFetcher
          fetchAction={() => MeetingNumberActions.index(id ? { conference_call_id: id } : undefined)}
          waitForEvents={[{ store: MeetingNumbersStore, event: 'INDEX' }]}
        >
          <DialInNumberTable store={MeetingNumbersStore} />
        </DataFetcher>
      </Page>
    </>
  );
}
