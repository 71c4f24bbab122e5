/*
 * Shows the console about the whole site, built from resellerPlaces and resellerAddress, once
 * AreaStart has dealt with resellerSources. The same area element serves both outcomes: if the
 * sources fail, an error stands above it instead of replacing it.
 */
import { useEffect } from 'react';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';
import { AreaStart } from '../frame/AreaStart';
import { ConsoleArea } from '../frame/ConsoleArea';
import { resellerAddress } from './resellerAddress';
import { resellerPlaces } from './resellerPlaces';
import { resellerSources } from './resellerSources';

/** The site and all its companies. Sites that report on hosts begin with them, also after a visit to a company. */
export function ResellerArea({ beginsWithHosts }: { beginsWithHosts: boolean }) {
  // Runs after the first render and again only if beginsWithHosts changes, so later moves within
  // the area are not sent back to the hosts.
  useEffect(() => {
    if (beginsWithHosts) RequestHelper.navigationReplace('/admin/hosts');
  }, [beginsWithHosts]);
  const area = (
    <ConsoleArea
      places={resellerPlaces}
      addressOf={resellerAddress}
      name={<Text id="sidebar.reseller_admin" />}
    />
  );
  return (
    <AreaStart
      sources={resellerSources}
      scope={undefined}
      failed={() => (
        <>
          <Alert open type="error" message={<Text id="site.errors.get" />} />
          {area}
        </>
      )}
    >
      {area}
    </AreaStart>
  );
}
