/*
 * Small icons that sum up a note: how many have read it, how many comments it has, and whether it
 * is flagged or resolved. Both counts go through one component, and both flag components take
 * icon, text and colour from `getFlag`, so a flag looks the same wherever it is drawn. On a
 * selected row the colours give way to white.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../components";
import { layoutMetrics, useAppTheme } from "../../components/theme";
import { Touchable } from "../../components/Touchable";
import { t } from "../../core/translator";

interface InRow {
  /** The note's row is selected, and has a blue background. */
  readonly isSelected?: boolean;
}

interface CountProps extends InRow {
  readonly icon: IconName;
  readonly name: string;
  readonly count: number;
}

/**
 * A screen reader hears one label, such as "Readers: 3". The number is hidden from it, or it could
 * be read twice.
 */
const Count = ({ icon, name, count, isSelected = false }: CountProps) => {
  const { colors } = useAppTheme();
  // The muted colour is for the plain background, white for the blue one of a selected row.
  const color = isSelected ? colors.white1 : colors.textMuted;
  return (
    <View role="img" aria-label={`${name}: ${count}`} style={styles.icon}>
      <Text aria-hidden style={{ color }}>
        {count}
      </Text>
      <Icon name={icon} size={SIZE} color={color} />
    </View>
  );
};

interface ReaderCountProps extends InRow {
  readonly readerCount?: number;
  /** Opens the list of readers. */
  readonly onPress?: () => void;
}

/**
 * Without `onPress` this is a plain count. With it the count sits in a touch target of the minimum
 * size, though the icon is much smaller.
 */
export const ReaderCount = ({ readerCount = 0, onPress, isSelected }: ReaderCountProps) => {
  const count = <Count icon="eye" name={t("Readers")} count={readerCount} isSelected={isSelected} />;
  if (!onPress) return count;
  return (
    <Touchable onPress={onPress} style={styles.target}>
      {count}
    </Touchable>
  );
};

export const CommentCount = ({ count, isSelected }: InRow & { readonly count: number }) => (
  <Count icon="comment-outline" name={t("Comments")} count={count} isSelected={isSelected} />
);

interface FlagProps {
  readonly flagType: string | null | undefined;
}

/** Icon, colour and text of a flag. Null for a note without one. */
export const getFlag = (flagType: FlagProps["flagType"]) => {
  // An empty value and the word "NONE" mean the same, so callers need only check for null.
  if (!flagType || flagType === "NONE") return null;
  // Any other value than "FLAGGED" that gets here is shown as resolved. `as const` keeps the
  // colours as literal names, which lets callers look them up in the theme's colours.
  return flagType === "FLAGGED"
    ? ({ icon: "flag-variant", text: t("Flagged"), color: "error" } as const)
    : ({ icon: "check-bold", text: t("Resolved"), color: "green700" } as const);
};

/** The flag of a note, in a list of notes. */
export const NoteFlag = ({ flagType, isSelected = false }: FlagProps & InRow) => {
  // The hook stands before the early return, since React needs the same hooks at every render.
  const { colors } = useAppTheme();
  const flag = getFlag(flagType);
  if (!flag) return null;
  const color = isSelected ? colors.white1 : colors[flag.color];
  return <Icon name={flag.icon} size={SIZE} color={color} accessibilityLabel={flag.text} />;
};

/** Whether a comment has flagged its note or resolved it. */
export const ActionFlag = ({ flagType }: FlagProps) => {
  const { colors } = useAppTheme();
  const flag = getFlag(flagType);
  if (!flag) return null;
  const color = colors[flag.color];
  return (
    <View style={styles.icon}>
      <Icon name={flag.icon} size={SIZE} color={color} />
      <Text variant="body2" style={{ color }}>
        {flag.text}
      </Text>
    </View>
  );
};

/**
 * Read only while a component renders, when the module has long been loaded, so it can stand below
 * its users.
 */
const SIZE = 16;

const styles = StyleSheet.create({
  icon: { flexDirection: "row", alignItems: "center", gap: 4 },
  target: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    alignItems: "center",
    justifyContent: "center",
  },
});
