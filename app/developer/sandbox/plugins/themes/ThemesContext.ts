/*
 * Holds the choice of themes for the shown component and resolves it to a list of themes.
 */
import { createContext, useContext } from "react";
import { type AppTheme, darkTheme, lightTheme, useAppTheme } from "../../../../components/theme";

export type ThemeChoice = "light" | "dark" | "both";

export const THEMES: Readonly<Record<ThemeChoice, readonly AppTheme[]>> = {
  light: [lightTheme],
  dark: [darkTheme],
  both: [lightTheme, darkTheme],
};

interface Themes {
  readonly choice: ThemeChoice;
  readonly setChoice: (choice: ThemeChoice) => void;
}

/**
 * Null means that there is no provider above.
 */
export const ThemesContext = createContext<Themes | null>(null);

/** The themes in which the component is drawn. */
export const useShownThemes = (): readonly AppTheme[] => {
  const themes = useContext(ThemesContext);
  const present = useAppTheme();
  // Without a provider, the component is drawn once, in the present theme.
  return themes ? THEMES[themes.choice] : [present];
};
