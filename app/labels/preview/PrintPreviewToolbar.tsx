/*
 * Draws the bar of buttons for zoom, full size, rotation and, if offered, the comparison, with a
 * menu for background and layout lines. It keeps no state: a press calls one of the parent's
 * functions, and the outcome comes back as props. The menu's texts name what a press will do, not
 * what is on now.
 */
import { memo } from "react";
import { StyleSheet } from "react-native";
import { IconButton, layoutMetrics, Surface } from "../../components";
import { MenuButton } from "../../components/Menu";
import { t } from "../../core/translator";

interface Props {
  /**
   * Takes no scale. The parent applies the step to the view it holds at that moment, so quick
   * presses add up.
   */
  readonly zoomOut: () => void;
  /**
   * Sets the scale to 1, where an inch of the label takes 160 points. The preview itself starts
   * with a scale fitted to the area.
   */
  readonly makeFullSize: () => void;
  readonly rotateCounterClockwise: () => void;
  /** Only for the maker's own people, where there are two ways to draw labels. */
  readonly togglePreviewMode?: () => void;
  readonly zoomIn: () => void;
  /**
   * False leaves the background item out of the menu, and then `shouldShowBackground` has no
   * effect here.
   */
  readonly hasBackground: boolean;
  readonly shouldShowBackground: boolean;
  readonly toggleShowBackground: () => void;
  readonly shouldShowLayoutLines: boolean;
  readonly toggleLayoutLines: () => void;
}

/**
 * Memoised, as the parent renders again with each gesture. That helps only while the functions
 * passed in stay the same; one made anew in each render would undo it.
 */
export const PrintPreviewToolbar = memo(
  ({
    zoomOut,
    makeFullSize,
    rotateCounterClockwise,
    togglePreviewMode,
    zoomIn,
    hasBackground,
    shouldShowBackground,
    toggleShowBackground,
    shouldShowLayoutLines,
    toggleLayoutLines,
  }: Props) => {
    const size = layoutMetrics.icon.med;
    return (
      <Surface style={styles.bar}>
        <IconButton
          iconName="minus-circle-outline"
          accessibilityLabel={t("Zoom Out Icon")}
          size={size}
          onPress={zoomOut}
        />
        <IconButton
          iconName="aspect-ratio"
          accessibilityLabel={t("Full Size Icon")}
          size={size}
          onPress={makeFullSize}
        />
        <IconButton
          iconName="format-rotate-90"
          accessibilityLabel={t("Rotate Icon")}
          size={size}
          onPress={rotateCounterClockwise}
        />
        {togglePreviewMode && (
          <IconButton
            iconName="vector-combine"
            accessibilityLabel={t("Preview Mode Icon")}
            size={size}
            onPress={togglePreviewMode}
          />
        )}
        <IconButton
          iconName="plus-circle-outline"
          accessibilityLabel={t("Zoom In Icon")}
          size={size}
          onPress={zoomIn}
        />
        <MenuButton
          accessibilityLabel={t("Open print preview toolbar menu")}
          size={size}
          options={[
            ...(hasBackground
              ? [
                  {
                    text: shouldShowBackground ? t("Hide background") : t("Show background"),
                    onPress: toggleShowBackground,
                  },
                ]
              : []),
            {
              text: shouldShowLayoutLines ? t("Hide layout lines") : t("Show layout lines"),
              onPress: toggleLayoutLines,
            },
          ]}
        />
      </Surface>
    );
  },
);

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", borderRadius: 50, boxShadow: "0 3px 10px #00000040" },
});
