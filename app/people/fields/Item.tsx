import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  Text,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../components";
import { t } from "../../core/translator";
import { fieldRow } from "./fieldRow";
import { Validation } from "./Validation";

interface Props {
  readonly title: string;
  readonly description: string;
  readonly onPress: () => void;
  readonly disabled?: boolean;
  readonly error?: string | null;
}

/** A field whose value is chosen in a drawer. */
export const Item = ({ title, description, onPress, disabled = false, error }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const texts = (
    <View style={styles.texts}>
      <Text variant="caption" style={styles.title}>
        {title}
      </Text>
      <Text>{description}</Text>
    </View>
  );
  return (
    <Validation error={error}>
      {disabled ? (
        <View style={styles.row}>{texts}</View>
      ) : (
        <Touchable
          aria-label={t("View %{title}: %{description}", { title, description })}
          aria-haspopup="dialog"
          onPress={onPress}
          style={styles.row}
        >
          {texts}
          <Icon name="chevron-right" color={colors.textMuted} />
        </Touchable>
      )}
    </Validation>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      ...fieldRow,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      ...FOCUS_RING_INSIDE,
    },
    texts: { flex: 1, minWidth: 0 },
    title: { color: colors.textMuted },
  });
