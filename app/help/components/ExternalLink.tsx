import { StyleSheet } from "react-native";
import {
  type AppTheme,
  checkIsIconName,
  Icon,
  layoutMetrics,
  Text,
  TEXT_SCALE,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../components";

export interface Link {
  readonly name?: string | null;
  readonly uri?: string | null;
  readonly iconName?: string | null;
}

interface Props extends Link {
  readonly onPressHandler: (uri: string, name: string) => void;
  /** Shows only the icon. */
  readonly renderOutlined: boolean;
  /** Shows the icon with a short name. */
  readonly renderOutlinedWithLeading: boolean;
}

/** One of the company's links, with as much of its name as there is room for. */
export const ExternalLink = ({
  name,
  uri,
  iconName,
  onPressHandler,
  renderOutlined,
  renderOutlinedWithLeading,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const isFull = !renderOutlined && !renderOutlinedWithLeading;
  const text = name ?? uri ?? "";
  const icon = checkIsIconName(iconName) ? iconName : null;
  // A link without an icon of its own shows its name, since the standard icon would look like any other.
  const hasOnlyName = renderOutlined && !icon;
  return (
    <Touchable
      aria-label={text}
      onPress={() => onPressHandler(uri ?? "", text)}
      style={[styles.button, isFull && styles.full]}
    >
      {hasOnlyName ? (
        <Text variant="caption" numberOfLines={1} style={styles.onlyName}>
          {text}
        </Text>
      ) : (
        <Icon name={icon ?? "link-variant"} style={!renderOutlined && styles.icon} />
      )}
      {!renderOutlined && (
        <Text numberOfLines={1} style={isFull ? styles.name : styles.shortName}>
          {text}
        </Text>
      )}
      {isFull && <Icon name="chevron-right" color={colors.textMuted} style={styles.chevron} />}
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    button: {
      flex: 1,
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      margin: 8,
      borderWidth: 1,
      borderRadius: 4,
      borderColor: colors.gray700,
    },
    full: { minHeight: 56, justifyContent: "space-between", borderColor: colors.gray300 },
    icon: { marginHorizontal: 16 },
    shortName: { flexShrink: 1, maxWidth: 75 * TEXT_SCALE, marginRight: 16 },
    name: { flexShrink: 1, maxWidth: 120 * TEXT_SCALE, marginRight: "auto" },
    onlyName: { flexShrink: 1, marginHorizontal: 4 },
    chevron: { marginHorizontal: 10 },
  });
