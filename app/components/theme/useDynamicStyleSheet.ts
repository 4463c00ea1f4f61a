import { type AppTheme, useAppTheme } from "./theme";

/** What a sheet may depend on beside the theme. Each has few values: sizes and free colours are styles of their own. */
type Choices = Readonly<Record<string, string | boolean | undefined>>;

const made = new WeakMap<object, WeakMap<AppTheme, Map<string, unknown>>>();

/**
 * Styles that follow the theme and the choices that are handed in. They are made once for each theme and choice, and
 * shared by all components, so a long list pays for one row. What only one part of a style depends on can stand behind
 * the others: `style={[styles.row, isSelected && styles.selected]}`.
 */
export function useDynamicStyleSheet<Styles>(sheet: (theme: AppTheme) => Styles): Styles;
export function useDynamicStyleSheet<Styles, Chosen extends Choices>(
  sheet: (theme: AppTheme, chosen: Chosen) => Styles,
  chosen: Chosen,
): Styles;
export function useDynamicStyleSheet<Styles>(
  sheet: (theme: AppTheme, chosen: Choices) => Styles,
  chosen: Choices = {},
): Styles {
  const theme = useAppTheme();
  let byTheme = made.get(sheet);
  if (!byTheme) made.set(sheet, (byTheme = new WeakMap()));
  let byChoice = byTheme.get(theme);
  if (!byChoice) byTheme.set(theme, (byChoice = new Map()));
  const key = Object.values(chosen).join();
  if (!byChoice.has(key)) byChoice.set(key, sheet(theme, chosen));
  return byChoice.get(key) as Styles;
}
