import { StyleSheet } from "react-native";
import { type AppTheme, TEXT_SCALE } from "../../components/theme";

export const HEADER_HEIGHT = 72;
export const ICON_SIZE = 16;

/** The states of a list that give its header another colour. */
interface HeaderState {
  readonly isSublist?: boolean;
  readonly isPastDue?: boolean;
  readonly completionMode?: boolean;
}

/** Colours of a header and its texts: white texts on a colour, dark ones on the white header of a completed list. */
export const getHeaderColors = (
  { dark, colors }: AppTheme,
  { isSublist, isPastDue, completionMode }: HeaderState,
) => {
  if (completionMode)
    return { backgroundColor: colors.surface, color: colors.text, captionColor: colors.textMuted };
  const getBackground = () => {
    // The theme's grey on which white letters can be read.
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
    // When the page is magnified, the title keeps its width and the rest wraps below it.
    flexWrap: "wrap",
    alignContent: "stretch",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    paddingRight: 8,
  },
  titles: { flex: 1, minWidth: 110 * TEXT_SCALE, paddingVertical: 8 },
  attempts: { alignItems: "flex-start" },
  // Without a back button, the title lines up with the items below.
  first: { paddingLeft: 16 },
});
