/*
 * Edits the look of the company in view. The stored colours and theme become a draft, which the
 * theme picker and the colour fields change and the preview shows before anything is saved. Saving
 * the form sends what differs from the stored values through changeCompany. Logo and icon stand
 * outside the draft and are saved on their own, yet they share the form's saving state, so both
 * drop zones show as loading while the form saves too. Themes and backgrounds each depend on a
 * feature flag.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { changesIn } from '@/core/records';
import { CompanyBackgrounds } from '@/media/background';
import type { OrganizationRecord } from '@/session/organization';
import { INK, themeOf } from '@/session/organization/companyLook';
import { Site } from '@/session/site';
import { ColorField } from '@/ui/form/ColorField';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEditedRecord } from '@/ui/form/useEditedRecord';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { useCompanyInView } from '../company/companyInView';
import { changeCompany } from '../settings/changeCompany';
import { CompanyPicture } from './CompanyPicture';
import { LookPreview } from './LookPreview';
import { ThemePicker } from './ThemePicker';
import './design.css';

/** What a company's people and guests see of it: logo, colours, and the pictures behind them. */
export function DesignPage() {
  const company = useCompanyInView();
  // The key makes React mount a new Design when another company comes into view, so a draft begun
  // for one company can't be saved to the next.
  return company ? <Design key={company.id} company={company} /> : null;
}

function Design({ company }: { company: OrganizationRecord }) {
  const id = company.id!;
  const saving = useSaving('design.changes_successfully_saved');
  // This is the id of the theme that themeOf finds for the site. It stands in for a company
  // without a theme of its own, and save compares against it.
  const siteTheme = themeOf(useStore(Site, () => Site.get('theme_id'))).id;
  const [hasThemes, hasBackgrounds] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_THEMES'),
    Features.enabled('FEATURE_FLAG_CUSTOM_VIRTUAL_BACKGROUNDS'),
  ]);
  // A missing colour becomes null, the same value that the reset buttons set, so a colour that was
  // never chosen and one that was reset count as equal. A missing theme becomes the site's, so
  // that the picker has something to mark.
  const stored = {
    primary_color: company.primary_color ?? null,
    accent_color: company.accent_color ?? null,
    theme_id: company.theme_id ?? siteTheme,
  };
  // The accent field takes its default from the theme in this draft, not from the stored one, so
  // picking another theme changes that default at once.
  const [look, change] = useEditedRecord(stored);
  const save = () => {
    // With a site theme of 1 and a company theme of 4, picking 1 gives a change of theme_id to 1,
    // which goes out as null. Had 1 been sent, the company would stay on theme 1 when the site
    // moves to another.
    const changes = changesIn(stored, look);
    // A company with the site's own theme follows the site.
    return changeCompany(id, changes.theme_id === siteTheme ? { ...changes, theme_id: null } : changes);
  };

  return (
    <>
      <PageHead title={<Text id="design.title" />} note={<Text id="design.description" />} />
      <div className="design">
        <SavingForm saving={saving} onSave={save}>
          <div className="pair">
            <CompanyPicture
              kind="logo"
              company={id}
              saving={saving}
              picture={company.has_logo ? company.logo : undefined}
              label="design.logo.header"
            />
            <CompanyPicture
              kind="icon"
              company={id}
              saving={saving}
              picture={company.has_icon ? company.icon : undefined}
              label="design.icon.header"
            />
          </div>
          {hasThemes && (
            <ThemePicker selected={look.theme_id} onSelect={(theme) => change({ theme_id: theme.id })} />
          )}
          <fieldset className="field" aria-labelledby="design-colors">
            <legend className="unseen" id="design-colors">
              <Text id="design.color.header" />
            </legend>
            <div className="pair">
              <ColorField
                id="primary_color"
                label={<Text id="design.primary_color" />}
                color={look.primary_color}
                defaultColor={INK}
                onColorChange={({ color }) => change({ primary_color: color })}
                onResetColorClick={() => change({ primary_color: null })}
              />
              <ColorField
                id="accent_color"
                label={<Text id="design.accent_color" />}
                color={look.accent_color}
                defaultColor={themeOf(look.theme_id).color}
                onColorChange={({ color }) => change({ accent_color: color })}
                onResetColorClick={() => change({ accent_color: null })}
              />
            </div>
          </fieldset>
        </SavingForm>
        <LookPreview company={company} look={look} />
      </div>
      {hasBackgrounds && (
        <section className="design__backgrounds stack page__form">
          <h2 className="title">
            <Text id="virtual_backgrounds.title" />
          </h2>
          <p className="quiet">
            <Text id="virtual_backgrounds.design.description" />
          </p>
          <CompanyBackgrounds company={id} />
        </section>
      )}
    </>
  );
}
