/*
 * Turns the hash of the page into the gallery's first component and theme, leaving undefined what
 * it does not find.
 */
import { getComponents } from "../menu/findEntries";
import type { ThemeChoice } from "../plugins/themes/ThemesContext";
import type { ActiveComponent, SandboxEntry } from "../types";

interface Choice {
  readonly initialComponent?: ActiveComponent;
  readonly initialTheme?: ThemeChoice;
}

const checkIsTheme = (word: string | undefined): word is ThemeChoice =>
  word === "light" || word === "dark" || word === "both";

/** Reads the entry, component and theme from the page's address: #Badge/BadgeSandbox/dark, or #Badge/dark. */
export const readAddress = (hash: string, entries: readonly SandboxEntry[]): Choice => {
  // "#Badge/dark" gives the group Badge and the words ["dark"]. No component has that name, so the
  // first one is opened, in dark. The words may come in either order.
  const [group, ...words] = decodeURIComponent(hash.slice(1)).split("/");
  const components = entries.filter(({ name }) => name === group).flatMap(getComponents);
  return {
    initialComponent: components.find(({ name }) => words.includes(name)) ?? components[0],
    initialTheme: words.find(checkIsTheme),
  };
};
