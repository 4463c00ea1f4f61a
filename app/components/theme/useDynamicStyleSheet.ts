import { type AppTheme, useAppTheme } from "./theme";

type StyleSheetOf<Styles> = (theme: AppTheme) => Styles;

const made = new WeakMap<object, WeakMap<AppTheme, unknown>>();

/**
 * Styles that follow the theme. They are made once for each theme and shared by all components, so a long list pays
 * for one row. What depends on a property or on the window is a style of its own, put behind the others:
 * `style={[styles.row, isSelected && styles.selected]}`.
 */
export const useDynamicStyleSheet = <Styles>(sheet: StyleSheetOf<Styles>): Styles => {
  const theme = useAppTheme();
  let byTheme = made.get(sheet);
  if (!byTheme) made.set(sheet, (byTheme = new WeakMap()));
  if (!byTheme.has(theme)) byTheme.set(theme, sheet(theme));
  return byTheme.get(theme) as Styles;
};
