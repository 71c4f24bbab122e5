/*
 * Puts the sections of the guide on one page and lets the viewer switch brand and theme. The two
 * choices are state in StyleGuide, and useLook writes them to the document's root element, outside
 * React's tree, so they affect everything that inherits from it. For that reason each effect has a
 * cleanup that runs before the next choice is applied and when the guide is closed. The host for
 * dialogs and the container for toasts are rendered once, at the end of the page, and serve all
 * sections.
 */
import { useEffect, useState } from 'react';
import { BrandMark } from '../brand/BrandMark';
import { Segments } from '../form/Segments';
import { ModalHost } from '../modal';
import { ToastContainer } from '../toast';
import { Buttons } from './Buttons';
import { Choosing } from './Choosing';
import { Controls } from './Controls';
import { Fields } from './Fields';
import { Floating } from './Floating';
import { IconGallery } from './IconGallery';
import { Lists } from './Lists';
import { Notices } from './Notices';
import { People } from './People';
import { Places } from './Places';
import { Progress } from './Progress';
import { Records } from './Records';
import { Tables } from './Tables';
import { TypeAndColour } from './TypeAndColour';
import './style-guide.css';

/**
 * Each brand lists the CSS variables it overrides. The first is empty and so leaves the values of
 * the style sheets in force. `satisfies` checks the shape but keeps the exact keys, which Brand is
 * derived from.
 */
const brands = {
  velmora: {},
  cobalt: { '--brand': 'oklch(0.5 0.21 264)', '--corner': '10px' },
  clay: { '--brand': 'oklch(0.58 0.16 40)', '--corner': '2px' },
} satisfies Record<string, Record<string, string>>;

/**
 * Follows the keys above, so a new brand widens this type by itself; the options of the Brand
 * switch are written out separately and need their own entry.
 */
type Brand = keyof typeof brands;
type Theme = 'system' | 'light' | 'dark';

/** Shows the page as a site's theme would, while the guide is open. */
function useLook(brand: Brand, theme: Theme) {
  // Going from cobalt to clay first removes --brand and --corner, then sets clay's values. Without
  // the removal, going back to velmora would keep the old colours, since its empty set overwrites
  // nothing.
  useEffect(() => {
    const root = document.documentElement;
    for (const [name, value] of Object.entries(brands[brand])) root.style.setProperty(name, value);
    return () => {
      // `brand` is the value from the render that set up this effect, so exactly the names it
      // wrote are removed.
      for (const name of Object.keys(brands[brand])) root.style.removeProperty(name);
    };
  }, [brand]);
  // Kept apart from the brand's effect, so that changing one choice does not undo and reapply the
  // other.
  useEffect(() => {
    const root = document.documentElement;
    // Read before the attribute is changed. As the cleanup of the previous theme has already run,
    // going from light to dark finds the value from before the guide and not "light".
    const before = root.getAttribute('data-theme');
    // 'system' is not written as a value: the attribute is left as it was found.
    if (theme !== 'system') root.setAttribute('data-theme', theme);
    return () => {
      // If there was no attribute, it is removed instead of being set to an empty one, because a
      // selector such as [data-theme] matches an empty attribute too.
      if (before) root.setAttribute('data-theme', before);
      else root.removeAttribute('data-theme');
    };
  }, [theme]);
}

/** The whole kit on one page, for those who design and build with it. */
export function StyleGuide() {
  const [brand, setBrand] = useState<Brand>('velmora');
  const [theme, setTheme] = useState<Theme>('system');
  useLook(brand, theme);
  return (
    <main className="guide">
      <header className="guide__head">
        <div>
          <BrandMark />
          <h1 className="poster">Style Guide</h1>
          <p className="lead">
            Markup and CSS examples demonstrating the UI capabilities of the codebase. The CSS styles are
            specific to the domain.
          </p>
        </div>
        <div className="guide__views">
          <Segments
            label="Brand"
            value={brand}
            onChange={setBrand}
            options={[
              { value: 'velmora', label: 'Velmora' },
              { value: 'cobalt', label: 'Cobalt' },
              { value: 'clay', label: 'Clay' },
            ]}
          />
          <Segments
            label="Theme"
            value={theme}
            onChange={setTheme}
            options={[
              { value: 'system', label: 'System' },
              { value: 'light', label: 'Light' },
              { value: 'dark', label: 'Dark' },
            ]}
          />
        </div>
      </header>
      <Controls />
      <div className="guide__columns">
        <div className="guide__column">
          <TypeAndColour />
          <Lists />
          <Places />
        </div>
        <div className="guide__column">
          <Buttons />
          <Choosing />
          <Fields />
        </div>
        <div className="guide__column">
          <Floating />
          <Notices />
          <People />
          <Progress />
        </div>
      </div>
      <Records />
      <Tables />
      <IconGallery />
      <ModalHost />
      <ToastContainer />
    </main>
  );
}
