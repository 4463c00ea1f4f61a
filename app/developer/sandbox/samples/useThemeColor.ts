import { type AppTheme, useAppTheme } from "../../../components";
import { useColor } from "../declarations";

type ColorName = Exclude<keyof AppTheme["colors"], "primaryTheme">;

/** A choice among colours of the theme. It is kept by their names, so that the colour follows a change of the theme. */
export const useThemeColor = (
  label: string,
  initial: ColorName,
  options: Readonly<Record<string, ColorName>>,
): string => {
  const { colors } = useAppTheme();
  const name = useColor(
    label,
    initial,
    Object.entries(options).map(([option, value]) => ({
      label: option,
      value,
      displayColor: colors[value],
    })),
  );
  return colors[name];
};
