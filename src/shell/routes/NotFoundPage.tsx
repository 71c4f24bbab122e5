import { NoScreen } from '@/ui/error/NoScreen';

export const NotFoundPage = () => (
  <NoScreen heading="error_page.not_found.heading" description="error_page.not_found.description" />
);
