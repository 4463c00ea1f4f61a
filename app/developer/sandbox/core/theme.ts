import { type AppTheme, darkTheme, lightTheme, useAppTheme } from "../../../components/theme";

// The sandbox has its own colours, to set it apart from the component in it.

/** Dark enough for white letters in both themes. */
const NOTE_LEVELS = {
  info: lightTheme.colors.blue600,
  success: lightTheme.colors.green700,
  warning: lightTheme.colors.yellow800,
  error: lightTheme.colors.red600,
};

const createTheme = ({ colors }: AppTheme) => ({
  colors: {
    background: colors.surface,
    surface: colors.gray200,
    divider: colors.gray300,
    text: colors.text,
    disabled: colors.textMuted,
    ...NOTE_LEVELS,
  },
});

const light = createTheme(lightTheme);
const dark = createTheme(darkTheme);

export type SandboxColors = typeof light.colors;

export const useTheme = (): { readonly colors: SandboxColors } => (useAppTheme().dark ? dark : light);
