import { Suspense } from 'react';
import { DeveloperOptions } from '@/ui/developer-options/DeveloperOptions';
import { ModalHost } from '@/ui/modal';

/** What every page has besides its content: the place of dialogs, and the developers' drawer. */
export function DashboardFooter() {
  return (
    <footer className="dashboard-footer">
      <DeveloperOptions />
      <Suspense>
        <ModalHost />
      </Suspense>
    </footer>
  );
}
