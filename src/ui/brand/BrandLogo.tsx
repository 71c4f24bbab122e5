/*
 * Picks one picture out of three sources: the caller's props come first, then the loaded company's
 * data, then the product's own sign. The choice feeds one element tree, which is wrapped either in
 * a plain element or in a router link. Reading the company through `useStore` lets the logo follow
 * the store.
 */
import { createElement, type HTMLAttributes } from 'react';
import { Link } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { classes } from '../classes';
import { useTheme } from '../contexts';
import { BrandMark } from './BrandMark';
import './brand.css';

type Props = Omit<HTMLAttributes<HTMLElement>, 'className'> & {
  elementType?: 'div' | 'span';
  /** The small square sign in place of the logo. */
  useIcon?: boolean;
  /** On a light ground of its own, for dark pages. */
  matte?: boolean;
  className?: string;
  /** Makes the logo a link inside the client. */
  href?: string;
  icon?: string;
  iconSet?: string;
  logo?: string;
  logoSet?: string;
  name?: string;
};

/** The company's logo; where it has none, its name beside its icon, or beside the product's own sign. */
export function BrandLogo({
  elementType = 'div',
  useIcon = false,
  matte = false,
  className,
  href,
  icon,
  iconSet,
  logo,
  logoSet,
  name,
  ...rest
}: Props) {
  const { avatarCircle } = useTheme();
  // Until the company is loaded the list is empty, so all five values are undefined and only the
  // props or the product's sign can show.
  const [companyIcon, companyIconSet, companyLogo, companyLogoSet, companyName] = useStore(
    Organization,
    () =>
      Organization.loaded()
        ? [
            Organization.getIcon(),
            Organization.getIconSet(),
            Organization.getLogo(),
            Organization.getLogoSet(),
            Organization.get('name'),
          ]
        : [],
  );
  // A set goes with its own picture: `logo` given without `logoSet` yields no set, since the
  // browser could otherwise choose the company's logo from `srcSet` over the one passed.
  const [src, srcSet] = useIcon
    ? [icon ?? companyIcon, iconSet ?? (icon ? undefined : companyIconSet)]
    : [logo ?? companyLogo, logoSet ?? (logo ? undefined : companyLogoSet)];
  const sign = useIcon ? undefined : (icon ?? companyIcon);
  const shownName = name ?? companyName ?? '';
  const look = classes(
    'brand-logo',
    className,
    matte && 'brand-logo--matte',
    useIcon && 'brand-logo--icon',
    avatarCircle && 'brand-logo--circle',
  );
  const picture = src ? (
    <img src={src} srcSet={srcSet} alt={shownName} className={href ? undefined : 'no-select'} />
  ) : (
    <span className="brand">
      {sign ? (
        <img src={sign} alt="" className="brand__mark" />
      ) : (
        <BrandMark title={useIcon ? shownName : undefined} />
      )}
      {!useIcon && shownName && <span className="brand__name">{shownName}</span>}
    </span>
  );
  if (href === undefined) return createElement(elementType, { className: look, ...rest }, picture);
  // In a link `elementType` has no effect, and where `Site.isPormiel()` holds, `href` only decides
  // that there is a link, not where it leads.
  return (
    <Link to={Site.isPormiel() ? '/conf/shows' : href} className={look} {...rest}>
      {picture}
    </Link>
  );
}
