/*
 * Draws one bordered box with an icon, a number and a title. Whoever passes onPress gets a button,
 * everyone else a plain View of the same look.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text, Touchable, useAppTheme } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  readonly icon: IconName;
  /**
   * Zero turns the icon grey, another number green.
   */
  readonly count: number;
  readonly onPress?: () => void;
}

const MOST_SHOWN = 999;

/** One line of the sync status: how many rows or files wait. */
export const StatusBox = ({ title, icon, count, onPress }: Props) => {
  const { colors } = useAppTheme();
  const shown = count > MOST_SHOWN ? "99+" : String(count);
  // Built once, so that both kinds of box show the same content.
  const content = (
    <>
      <View style={styles.line}>
        <Icon name={icon} size={28} color={count === 0 ? colors.gray500 : colors.green600} />
        <Text variant="h5">{shown}</Text>
      </View>
      <Text variant="body2" style={styles.title}>
        {title}
      </Text>
    </>
  );
  const box = [styles.box, { borderColor: colors.divider, backgroundColor: colors.surface }];
  if (!onPress) return <View style={box}>{content}</View>;
  // The label replaces the inner texts for screen readers, so it has to repeat the title and the
  // number.
  return (
    <Touchable aria-label={`${t("View Queue Button")}. ${title}: ${shown}`} onPress={onPress} style={box}>
      {content}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  box: {
    flex: 1,
    minHeight: 96,
    alignItems: "center",
    gap: 4,
    paddingVertical: 20,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  line: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { textAlign: "center" },
});
