import { StyleSheet } from "react-native";
import type { AppTheme } from "../../components/theme";

export const HEADER_HEIGHT = 72;
export const ICON_SIZE = 16;

/** In which state a list is, by the colour of its header. */
interface HeaderState {
  readonly isSublist?: boolean;
  readonly isPastDue?: boolean;
  readonly completionMode?: boolean;
}

/** Of what stands on a header: white on the coloured ones, dark on the white one of a list that is over. */
export const getHeaderColors = (
  { dark, colors }: AppTheme,
  { isSublist, isPastDue, completionMode }: HeaderState,
) => {
  if (completionMode)
    return { backgroundColor: colors.surface, color: colors.text, captionColor: colors.textMuted };
  const getBackground = () => {
    // The step of grey that carries white letters.
    if (isSublist) return dark ? colors.gray400 : colors.gray600;
    return isPastDue ? colors.red600 : colors.blue500;
  };
  return { backgroundColor: getBackground(), color: colors.white1, captionColor: colors.white1 };
};

export const headerStyles = StyleSheet.create({
  header: { minHeight: HEADER_HEIGHT },
  line: {
    minHeight: HEADER_HEIGHT,
    flexDirection: "row",
    // In a magnified page the title keeps its room, and what stands beside it goes below.
    flexWrap: "wrap",
    alignContent: "stretch",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    paddingRight: 8,
  },
  titles: { flex: 1, minWidth: 110, paddingVertical: 8 },
  attempts: { alignItems: "flex-start" },
  // A list without a way back begins where its items do.
  first: { paddingLeft: 16 },
});
