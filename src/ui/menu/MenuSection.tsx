import { type MenuSectionProps, useMenuParts } from './MenuParts';

/** Items that belong together, under a name. With `chosen` they are a choice: `<MenuSection title="Camera" chosen={[id]} onChoose={([id]) => …}>`. */
export function MenuSection(props: MenuSectionProps) {
  const { Section } = useMenuParts();
  return Section && <Section {...props} />;
}

export function MenuLine() {
  const { Line } = useMenuParts();
  return Line && <Line />;
}
