/*
 * Draws one row for a folder: an icon, the title with an optional line below it, and an arrow. All
 * of it follows from the props, so the list around it decides what a press does and which row is
 * marked as open.
 */
import { Pressable, View } from "react-native";
import { Icon, Text, useAppTheme, useDynamicStyleSheet } from "../../components";
import { rowSheet } from "./rowSheet";

interface Props {
  readonly title: string;
  readonly subtitle?: string;
  readonly isEmpty?: boolean;
  /** This is the folder of starred files. */
  readonly starred?: boolean;
  /** The folder is open in the next column. */
  readonly isActive?: boolean;
  readonly onPress: () => void;
}

export const Folder = ({
  title,
  subtitle,
  isEmpty = false,
  starred = false,
  isActive = false,
  onPress,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(rowSheet);
  // The star is tested first, so the folder of starred files keeps its star even while it is
  // empty.
  const getIcon = () => {
    if (starred) return <Icon name="star" size={20} color={colors.orange600} />;
    if (isEmpty) return <Icon name="folder-outline" size={20} color={colors.textMuted} />;
    return <Icon name="folder" size={20} color={colors.primaryTheme.blue} />;
  };
  // `undefined` leaves `aria-current` out altogether for rows that aren't open. The open row and a
  // pressed row share one background.
  return (
    <Pressable
      role="button"
      aria-current={isActive || undefined}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (isActive || pressed) && styles.active]}
    >
      {getIcon()}
      <View style={styles.texts}>
        <Text numberOfLines={5}>{title}</Text>
        {subtitle && (
          <Text variant="body2" numberOfLines={1} style={styles.detail}>
            {subtitle}
          </Text>
        )}
      </View>
      <Icon name="chevron-right" size={20} color={colors.textMuted} />
    </Pressable>
  );
};
