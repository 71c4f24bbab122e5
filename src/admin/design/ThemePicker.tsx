/*
 * Offers the company themes as one group of radio buttons, each with its theme's colour in a style
 * variable. It keeps no choice itself: the caller passes the selected id and learns of a new
 * choice through onSelect.
 */
import type { CSSProperties } from 'react';
import { COMPANY_THEMES, type CompanyTheme } from '@/session/organization/companyLook';
import { Text } from '@/ui/text';

/**
 * onSelect hands over the whole theme, not just its id. If selected matches no theme, no button is
 * checked.
 */
type Props = { selected: number; onSelect: (theme: CompanyTheme) => void };

/** The looks that a company can have. */
export const ThemePicker = ({ selected, onSelect }: Props) => (
  <fieldset className="field">
    <legend className="field__label">
      <Text id="design.theme.header" />
    </legend>
    <div className="themes">
      {COMPANY_THEMES.map((theme) => (
        <label key={theme.id} className="theme" style={{ '--theme': theme.color } as CSSProperties}>
          <input type="radio" name="theme" checked={theme.id === selected} onChange={() => onSelect(theme)} />
          <Text id={`theme.${theme.key}`} />
        </label>
      ))}
    </div>
  </fieldset>
);
