import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from "react";
import { type ScrollViewProps, StyleSheet, View } from "react-native";
import { IconButton, type IconName, Text, useAppTheme } from "../../components";
import { useStable } from "../../components/useStable";
import { t } from "../../core/translator";
import { useLeaving, useWayBack } from "../../router";
import { TITLE_POPIN_END, TITLE_POPIN_START } from "../constants";

type OnScroll = NonNullable<ScrollViewProps["onScroll"]>;
type ScrollProps = Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle">;

interface Props {
  readonly title: string;
  readonly leftIcon?: IconName;
  readonly leftIconAccessibilityLabel?: string;
  /** Leaves the screen. Also called by the "Back" of the browser or the device. */
  readonly onLeftIconPress: () => void;
  readonly rightIcon?: IconName;
  readonly rightIconAccessibilityLabel?: string;
  readonly onRightIconPress?: () => void;
  /** A menu in place of the right icon. */
  readonly rightItem?: ReactNode;
  /** The title is hidden until the content is scrolled this far. */
  readonly fadeStartOffset?: number;
  /** The title is fully visible from this offset on. */
  readonly fadeEndOffset?: number;
  /** Draws the content. The title follows a `<ScrollView {...scrollProps}>` in it. */
  readonly render: (content: { readonly scrollProps: ScrollProps }) => ReactNode;
}

/**
 * The frame of a request or a shift. Its title fades into the bar while the content's own title scrolls out of sight.
 */
export const FadingAppBarView = ({
  title,
  leftIcon = "arrow-left",
  leftIconAccessibilityLabel = t("Go back"),
  onLeftIconPress,
  rightIcon,
  rightIconAccessibilityLabel = t("More"),
  onRightIconPress,
  rightItem,
  fadeStartOffset = TITLE_POPIN_START,
  fadeEndOffset = TITLE_POPIN_END,
  render,
}: Props) => {
  const { colors } = useAppTheme();
  const leave = useLeaving(onLeftIconPress);
  useWayBack(leave);
  const follower = useRef<Follower>(null);
  const onScroll = useStable<Parameters<OnScroll>, void>(({ nativeEvent }) =>
    follower.current?.follow(nativeEvent.contentOffset.y),
  );
  return (
    <View style={styles.fill}>
      <View style={[styles.bar, { backgroundColor: colors.background }]}>
        <IconButton iconName={leftIcon} accessibilityLabel={leftIconAccessibilityLabel} onPress={leave} />
        <FadingTitle key={title} ref={follower} title={title} start={fadeStartOffset} end={fadeEndOffset} />
        {rightIcon && (
          <IconButton
            iconName={rightIcon}
            accessibilityLabel={rightIconAccessibilityLabel}
            onPress={onRightIconPress}
          />
        )}
        {rightItem}
        {!rightIcon && !rightItem && <View style={styles.noIcon} />}
      </View>
      {render({ scrollProps: { onScroll, scrollEventThrottle: 16 } })}
    </View>
  );
};

interface Follower {
  readonly follow: (offset: number) => void;
}

interface TitleProps {
  readonly ref: Ref<Follower>;
  readonly title: string;
  readonly start: number;
  readonly end: number;
}

/**
 * A component of its own, so that scrolling redraws nothing else, and only between the two offsets. Screen readers skip
 * it, since the content has the same title.
 */
const FadingTitle = ({ ref, title, start, end }: TitleProps) => {
  const [opacity, setOpacity] = useState(0);
  useImperativeHandle(
    ref,
    () => ({
      follow: (offset) => setOpacity(Math.min(1, Math.max(0, (offset - start) / (end - start)))),
    }),
    [start, end],
  );
  return (
    <Text aria-hidden variant="h6" numberOfLines={1} style={[styles.title, { opacity }]}>
      {title}
    </Text>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { minHeight: 56, flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 4 },
  title: { flex: 1, textAlign: "center" },
  // As wide as an icon, which keeps the title in the middle.
  noIcon: { width: 48 },
});
