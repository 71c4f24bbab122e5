/*
 * Gives the page a `measure` function that loads the benches whose path contains the wanted text
 * and logs their figures. They run one after another, so that none slows another.
 */
import type { Bench } from './bench';

declare global {
  interface Window {
    measure(wanted: string): Promise<void>;
  }
}

const files = import.meta.glob<{ default: Bench }>('./*.bench.{ts,tsx}');

window.measure = async (wanted) => {
  for (const [path, load] of Object.entries(files)) {
    if (!path.includes(wanted)) continue;
    console.log(`\n${path.replace(/^\.\/|\.bench\.tsx?$/g, '')}`);
    for (const [name, measure] of Object.entries((await load()).default)) {
      const figures = Object.entries(await measure()).map(([what, figure]) => `${what} ${figure}`);
      console.log(`  ${name}: ${figures.join(', ')}`);
    }
  }
};
