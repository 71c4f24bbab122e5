import { Suspense } from 'react';
import { LateDeveloperOptions } from '@/ui/developer-options/LateDeveloperOptions';
import { ModalHost } from '@/ui/modal';

/** What every page has besides its content: the place of dialogs, and the developers' drawer. */
export function DashboardFooter() {
  return (
    <footer className="dashboard-footer">
      <LateDeveloperOptions />
      <Suspense>
        <ModalHost />
      </Suspense>
    </footer>
  );
}
