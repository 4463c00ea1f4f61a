import { createContext, useContext } from "react";
import { type Palette, dark, light } from "./palette";

interface ColorRoles {
  /** Links, active icons, headlines. */
  readonly primary: string;
  readonly accent: string;
  readonly secondary: string;
  /** The background of screens. */
  readonly background: string;
  /** Panels on the background. */
  readonly surface: string;
  readonly text: string;
  readonly textMuted: string;
  readonly textInverted: string;
  /** Lines between rows and parts. */
  readonly divider: string;
  /** The outline of fields. */
  readonly border: string;
  readonly disabled: string;
  readonly placeholder: string;
  /** Darkens what is behind a pop-up. */
  readonly backdrop: string;
  readonly error: string;
}

export interface AppTheme {
  readonly dark: boolean;
  readonly colors: Palette & ColorRoles;
}

// Texts keep a contrast of at least 4.5 to 1 on the background and on surfaces.

export const lightTheme: AppTheme = {
  dark: false,
  colors: {
    ...light,
    primary: light.blue600,
    accent: light.blue500,
    secondary: light.green700,
    background: light.gray50,
    surface: light.white1,
    text: light.black2,
    textMuted: light.black4,
    textInverted: light.white1,
    divider: light.gray300,
    border: "#858585",
    disabled: light.gray500,
    placeholder: light.black5,
    backdrop: "#00000080",
    error: light.red600,
  },
};

export const darkTheme: AppTheme = {
  dark: true,
  colors: {
    ...dark,
    primary: dark.blue800,
    accent: dark.blue700,
    secondary: dark.green700,
    background: "#111113",
    surface: dark.gray50,
    text: dark.gray900,
    textMuted: dark.gray700,
    textInverted: dark.black2,
    divider: dark.gray200,
    border: dark.gray500,
    disabled: dark.gray500,
    placeholder: dark.gray600,
    backdrop: "#000000A6",
    error: dark.red800,
  },
};

const ThemeContext = createContext(lightTheme);

/** Puts a theme in effect below it. Without one it is light. */
export const ThemeProvider = ThemeContext;

export const useAppTheme = (): AppTheme => useContext(ThemeContext);
