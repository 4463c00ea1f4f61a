import { useEffect, useRef } from "react";
import { StyleSheet, TextInput, type TextInputInstance, View, type ViewInstance } from "react-native";
import { t } from "../../core/translator";
import { CollapsingView } from "../../platform/collapsing";
import { takeLostFocus } from "../focus";
import { Icon, type IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { Heading, Text } from "../Text";
import { type AppTheme, layoutMetrics, typography, useDynamicStyleSheet } from "../theme";
import { ICON_SIZE, ICON_WRAPPER_SIZE } from "./constants";

export interface HeaderProps {
  readonly titleText: string;
  readonly subTitle?: string;
  readonly leftIconName?: IconName;
  /** Without it there is no left icon. */
  readonly leftIconOnPress?: () => void;
  readonly middleIconName?: IconName;
  readonly middleIconBackgroundColor?: string;
  readonly middleIconColor?: string;
  readonly rightIconName?: IconName;
  /** Without it there is no right icon. */
  readonly rightIconOnPress?: () => void;
  readonly headerColor?: string;
  /** The title is a text field. */
  readonly editable?: boolean;
  readonly updateTitle?: (text: string) => void;
  /** The title is only a proposal: what people type takes its place. */
  readonly isTitleReplaced?: boolean;
  readonly textInputBackgroundColor?: string;
  /** Puts the focus into the title. */
  readonly focusTextInput?: boolean;
  readonly updateFocusTextInput?: (isFocused: boolean) => void;
}

interface Props extends HeaderProps {
  readonly headerHeight: number;
  readonly minHeaderHeight: number;
}

export const Header = ({
  titleText,
  subTitle,
  leftIconName = "arrow-left",
  leftIconOnPress,
  middleIconName = "clipboard-check-outline",
  middleIconBackgroundColor,
  middleIconColor,
  rightIconName = "dots-vertical",
  rightIconOnPress,
  headerColor,
  editable = true,
  updateTitle,
  isTitleReplaced = false,
  textInputBackgroundColor,
  focusTextInput = false,
  updateFocusTextInput,
  headerHeight,
  minHeaderHeight,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const title = useRef<TextInputInstance>(null);
  const heading = useRef<ViewInstance>(null);
  // Gives the focus to the heading and not to the field in it, which would open a keyboard that nobody has asked for.
  useEffect(() => takeLostFocus(heading.current), []);
  useEffect(() => {
    if (focusTextInput) title.current?.focus();
  }, [focusTextInput]);
  return (
    <CollapsingView
      expanded={{ height: headerHeight, paddingHorizontal: 16 }}
      collapsed={{ height: minHeaderHeight, paddingHorizontal: 64 }}
      style={[styles.header, headerColor !== undefined && { backgroundColor: headerColor }]}
    >
      {leftIconOnPress && (
        <IconButton
          iconName={leftIconName}
          size={ICON_SIZE}
          accessibilityLabel={leftIconName === "close" ? t("Close") : t("Back button")}
          onPress={leftIconOnPress}
          style={[styles.corner, { left: CORNER }]}
        />
      )}
      {rightIconOnPress && (
        <IconButton
          iconName={rightIconName}
          size={ICON_SIZE}
          accessibilityLabel={t("More")}
          onPress={rightIconOnPress}
          style={[styles.corner, { right: CORNER }]}
        />
      )}
      <CollapsingView
        aria-hidden
        expanded={{ width: ICON_WRAPPER_SIZE, height: ICON_WRAPPER_SIZE, opacity: 1 }}
        collapsed={{ width: 0, height: 0, opacity: 0 }}
        fadesBy={0.5}
        style={[
          styles.middle,
          middleIconBackgroundColor !== undefined && { backgroundColor: middleIconBackgroundColor },
        ]}
      >
        <Icon name={middleIconName} size={ICON_SIZE} color={middleIconColor} />
      </CollapsingView>
      <CollapsingView
        expanded={{ translateY: 0, scale: 1 }}
        collapsed={{ translateY: -8, scale: SMALL_TITLE }}
        style={styles.texts}
      >
        {editable ? (
          <View ref={heading} {...HEADING} aria-label={titleText} style={styles.heading}>
            <TextInput
              ref={title}
              aria-label={t("Title")}
              value={titleText}
              onChangeText={updateTitle}
              selectTextOnFocus={isTitleReplaced}
              onFocus={() => updateFocusTextInput?.(true)}
              onBlur={() => updateFocusTextInput?.(false)}
              style={[
                styles.input,
                textInputBackgroundColor !== undefined && { backgroundColor: textInputBackgroundColor },
              ]}
            />
          </View>
        ) : (
          <Heading variant="h6" numberOfLines={1}>
            {titleText}
          </Heading>
        )}
        {subTitle !== undefined && (
          <Text variant="body2" numberOfLines={1}>
            {subTitle}
          </Text>
        )}
      </CollapsingView>
    </CollapsingView>
  );
};

/** While the title is a field, it is still the heading by which screen readers find the page. */
const HEADING = { role: "heading", "aria-level": 1 } as const;
/** From a font size of 20 to one of 16. */
const SMALL_TITLE = 16 / typography.h6.fontSize;
/** Puts the icon, which is smaller than what can be pressed, 16 from the edge. */
const CORNER = 16 - (layoutMetrics.touchTarget - ICON_SIZE) / 2;

const FIELD_EDGE = (layoutMetrics.touchTarget - typography.h6.lineHeight) / 2;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      position: "absolute",
      top: 0,
      left: 0,
      right: 0,
      zIndex: 1,
      alignItems: "center",
      paddingTop: 10,
      paddingBottom: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray300,
      backgroundColor: colors.background,
    },
    corner: { position: "absolute", top: 10 - (layoutMetrics.touchTarget - ICON_SIZE) / 2, zIndex: 1 },
    middle: {
      alignItems: "center",
      justifyContent: "center",
      marginBottom: 8,
      overflow: "hidden",
      borderRadius: ICON_WRAPPER_SIZE / 2,
      backgroundColor: colors.gray100,
    },
    texts: { width: "100%", alignItems: "center" },
    heading: { maxWidth: "100%" },
    input: {
      ...typography.h6,
      minWidth: 240,
      maxWidth: "100%",
      // Makes the field as wide as its text. On Android and iOS it is so by itself.
      ...({ fieldSizing: "content" } as object),
      // Larger for a finger than it looks: the bar has no room for more.
      height: layoutMetrics.touchTarget,
      marginVertical: -FIELD_EDGE,
      borderWidth: FIELD_EDGE,
      borderColor: "transparent",
      ...({ backgroundClip: "padding-box" } as object),
      paddingHorizontal: 8,
      borderRadius: FIELD_EDGE + layoutMetrics.borderRadius.sm,
      textAlign: "center",
      color: colors.text,
      backgroundColor: colors.gray100,
    },
  });
