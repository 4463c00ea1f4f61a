import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../components";
import { layoutMetrics, useAppTheme } from "../../components/theme";
import { Touchable } from "../../components/Touchable";
import { t } from "../../core/translator";

interface CountProps {
  readonly icon: IconName;
  readonly name: string;
  readonly count: number;
}

const Count = ({ icon, name, count }: CountProps) => {
  const { colors } = useAppTheme();
  const color = colors.textMuted;
  return (
    <View role="img" aria-label={`${name}: ${count}`} style={styles.icon}>
      <Text aria-hidden style={{ color }}>
        {count}
      </Text>
      <Icon name={icon} size={SIZE} color={color} />
    </View>
  );
};

interface ReaderCountProps {
  readonly readerCount?: number;
  /** Shows who they are. */
  readonly onPress?: () => void;
}

export const ReaderCount = ({ readerCount = 0, onPress }: ReaderCountProps) => {
  const count = <Count icon="eye" name={t("Readers")} count={readerCount} />;
  if (!onPress) return count;
  return (
    <Touchable onPress={onPress} style={styles.target}>
      {count}
    </Touchable>
  );
};

export const CommentCount = ({ count }: { readonly count: number }) => (
  <Count icon="comment-outline" name={t("Comments")} count={count} />
);

interface FlagProps {
  readonly flagType: string | null | undefined;
}

/** How a flag is shown; none for a note without one. */
export const getFlag = (flagType: FlagProps["flagType"]) => {
  if (!flagType || flagType === "NONE") return null;
  return flagType === "FLAGGED"
    ? ({ icon: "flag-variant", text: t("Flagged"), color: "error" } as const)
    : ({ icon: "check-bold", text: t("Resolved"), color: "green700" } as const);
};

/** The state of a note, in a list of them. */
export const NoteFlag = ({ flagType }: FlagProps) => {
  const { colors } = useAppTheme();
  const flag = getFlag(flagType);
  return (
    flag && <Icon name={flag.icon} size={SIZE} color={colors[flag.color]} accessibilityLabel={flag.text} />
  );
};

/** What a comment did to its note. */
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
