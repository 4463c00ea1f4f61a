/*
 * Draws a coloured strip with the icon and text that `getFlag` gives for the note, and nothing for
 * a note without a flag.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text } from "../../components";
import { useAppTheme } from "../../components/theme";
import { getFlag } from "./NoteIcons";

/** Says above a note that it is flagged or resolved. */
export const NoteStatusBanner = ({ flagType }: { readonly flagType: string | null | undefined }) => {
  const { colors } = useAppTheme();
  const flag = getFlag(flagType);
  if (!flag) return null;
  // The flag's own colour fills the background here, so icon and text take the inverted text
  // colour to stand out from it.
  const color = colors.textInverted;
  return (
    <View style={[styles.banner, { backgroundColor: colors[flag.color] }]}>
      <Icon name={flag.icon} size={16} color={color} />
      <Text variant="subtitle2" style={{ color }}>
        {flag.text}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  banner: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
    paddingVertical: 4,
    paddingHorizontal: 16,
  },
});
