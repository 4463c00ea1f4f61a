import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { Loader } from "../Loader";
import { Text } from "../Text";
import { useAppTheme } from "../theme";
import { Touchable } from "../Touchable";

interface Props {
  readonly iconName?: IconName;
  readonly iconColor?: string;
  readonly text?: string;
  /** Shows an activity indicator behind the icon. */
  readonly loading?: boolean;
  readonly overlayColor?: string;
  readonly onPress?: () => void;
}

/** Says over an image what is happening to it, such as a download. */
export const SmartImageStatusOverlay = ({
  iconName,
  iconColor,
  text,
  loading = false,
  overlayColor = "transparent",
  onPress,
}: Props) => {
  const { colors } = useAppTheme();
  const content = (
    <>
      <View style={styles.box}>
        {loading && <Loader containerStyle={styles.fill} />}
        {iconName && (
          <View style={styles.icon}>
            <Icon name={iconName} size={26} color={iconColor ?? colors.blue500} />
          </View>
        )}
      </View>
      {text !== undefined && (
        <Text variant="subtitle2" style={[styles.text, { backgroundColor: colors.surface }]}>
          {text}
        </Text>
      )}
    </>
  );
  const style = [styles.overlay, { backgroundColor: overlayColor }];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Touchable onPress={onPress} style={style}>
      {content}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  overlay: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
  box: { width: 52, height: 52 },
  fill: { position: "absolute", inset: 0 },
  icon: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
  // Readable on whatever the image shows.
  text: { paddingHorizontal: 8, borderRadius: 4, textAlign: "center" },
});
