import { useStore } from '@/core/dispatcher';
import { Organization } from '@/session/organization';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import './compact-call-logo.css';

const getPicture = () =>
  Organization.loaded() ? Organization.getIcon() || Organization.getLogo() : undefined;

/** Whose meeting it is: the company's icon, or its logo where it has no icon. */
export function CompactCallLogo({ isFilmed = false }: { isFilmed?: boolean }) {
  const picture = useStore(Organization, getPicture);
  // a company without a picture of its own has nothing to say in its films
  if (isFilmed && !picture) return null;
  return (
    <BrandLogo
      className={isFilmed ? 'call-logo call-logo--filmed' : 'call-logo'}
      useIcon
      matte={Boolean(picture)}
      icon={picture}
    />
  );
}
