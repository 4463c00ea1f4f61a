/*
 * Lays out the preview of a label, or two drawings of it compared, with toolbars and warnings on
 * top. The view, which is scale, rotation and pan, lives here: the toolbar's buttons and the
 * gestures from GestureView both change it, and it goes down again to be drawn. Layout has to
 * measure the area first; then the scale is fitted and the content appears. Which label is shown,
 * and whether background and layout lines are, is up to the parent.
 */
import { useCallback, useMemo, useState } from "react";
import { type LayoutRectangle, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type AppTheme, EmptyState, layoutMetrics, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";
import { GestureView } from "./GestureView";
import { getLabelBox, type PreviewImage } from "./labelBox";
import { NavigationToolbar } from "./NavigationToolbar";
import { PrintPreviewLabel } from "./PrintPreviewLabel";
import { PrintPreviewToolbar } from "./PrintPreviewToolbar";
import { PrintPreviewWarnings } from "./PrintPreviewWarnings";
import { RenderDiffLabel } from "./RenderDiffLabel";
import {
  AT_REST,
  combine,
  getMinLabelScaleFactor,
  type LabelView,
  rotateCounterClockwise,
  zoomIn,
  zoomOut,
} from "./view";
import { createWarningList } from "./warnings";

interface Props {
  /** One image, or two that are compared. */
  readonly results: readonly PreviewImage[];
  readonly isLoading: boolean;
  /**
   * Without it, the toolbar's menu has no item for the background.
   */
  readonly backgroundUri?: string;
  readonly shouldShowBackground: boolean;
  readonly toggleShowBackground: () => void;
  readonly shouldShowLayoutLines: boolean;
  readonly toggleLayoutLines: () => void;
  /** Switches to a comparison. Only for the maker's own people, where there are two ways to draw labels. */
  readonly togglePreviewMode?: () => void;
  /** The id of the label in `results`. */
  readonly labelId: string;
  /**
   * Only their number counts here: with fewer than two there is no navigation.
   */
  readonly labelIds?: readonly string[];
  /** Counted from 1. */
  readonly labelPosition: number;
  readonly onNext: () => void;
  readonly onPrevious: () => void;
  readonly toolbarStyle?: StyleProp<ViewStyle>;
  readonly snackbarStyle?: StyleProp<ViewStyle>;
}

/** Points that keep the toolbars off the label. */
const ROOM_AROUND = 160;

/** A label as it will be printed, which people can enlarge, turn and move. */
export const PrintPreviewContent = ({
  results,
  isLoading,
  backgroundUri,
  shouldShowBackground,
  labelId,
  labelIds = [],
  labelPosition,
  onNext,
  onPrevious,
  toolbarStyle,
  snackbarStyle,
  ...toolbar
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  // Filled by onLayout. The outer view has the label's id as its key, so it is mounted and
  // measured anew for another label, while the last size stays here.
  const [area, setArea] = useState<Pick<LayoutRectangle, "width" | "height">>({ width: 0, height: 0 });
  const [label, setLabel] = useState({ id: labelId, box: getLabelBox(results) });
  // One state for both, so that a new view and the way to get there change together.
  const [{ view, isGliding }, setShown] = useState({ view: AT_REST, isGliding: false });
  const [fitted, setFitted] = useState("");

  // Keeps the first size, so that the label doesn't move while people type.
  const box = label.id === labelId ? label.box : getLabelBox(results);
  // Set while rendering, so React renders again before it shows anything. The next pass finds
  // equal ids and stops.
  if (label.id !== labelId) setLabel({ id: labelId, box });
  // False until the first layout, when just an empty frame is drawn to be measured.
  const hasArea = area.width > 0 && area.height > 0;
  // The scale is fitted again only when one of these changes, so a zoom that people chose survives
  // typing. A string, so that it compares by content: an area of 800 by 600 with label "a" and one
  // result gives [800,600,"a",1].
  const toFit = JSON.stringify([area.width, area.height, labelId, results.length]);
  if (hasArea && fitted !== toFit) {
    // Each result counts as a full label: a box 320 wide gives 640 for two. No results count as
    // one.
    const width = box.width * Math.max(1, results.length);
    const scale = getMinLabelScaleFactor(area.height, area.width, box.height, width, ROOM_AROUND);
    setFitted(toFit);
    // Replaces the scale alone. Rotation and pan stay as they were, also for another label.
    setShown({ view: { ...view, scale }, isGliding: false });
  }

  // Built once, so that the memoised toolbar isn't drawn again because of them. This works as
  // setShown hands over the latest state.
  const buttons = useMemo(() => {
    // Makes a button's action from a step that turns the old view into the new one. `isSmooth`
    // stays in the state until the next change.
    const change = (step: (current: LabelView) => LabelView, isSmooth: boolean) => () =>
      setShown((shown) => ({ view: step(shown.view), isGliding: isSmooth }));
    return {
      zoomIn: change(zoomIn, true),
      zoomOut: change(zoomOut, true),
      makeFullSize: change((current) => ({ ...current, scale: 1 }), true),
      rotateCounterClockwise: change(rotateCounterClockwise, false),
    };
  }, []);
  // No glide here, as the content is already drawn where the fingers left it.
  const follow = useCallback(
    (gesture: LabelView) => setShown((shown) => ({ view: combine(shown.view, gesture), isGliding: false })),
    [],
  );

  // Images may be missing while they load. After that, one without an image is enough for the
  // error, even if the other drawing worked. This return has to stay below the hooks, which must
  // run in every render.
  if (!isLoading && results.some(({ png }) => !png)) {
    // The first error found gives the caption; without one, the header stands alone.
    const error = results.find(({ err }) => err)?.err;
    return (
      <View aria-label={t("Printer Error")} role="alert" style={styles.area}>
        <EmptyState
          icon="alert-circle-outline"
          header={t("Sorry! An error has occurred.")}
          caption={error && `${error.name}: ${error.message}`}
        />
      </View>
    );
  }

  // Exactly two results are laid over each other. Any other number is drawn in a row.
  const [base, compare] = results;
  const warnings = createWarningList(results);
  return (
    <View key={labelId} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)} style={styles.area}>
      {hasArea && (
        <>
          <GestureView area={area} view={view} isGliding={isGliding} onGesture={follow}>
            {base && compare && results.length === 2 ? (
              <RenderDiffLabel
                base={{ title: base.rasterizer, uri: base.png }}
                compare={{ title: compare.rasterizer, uri: compare.png }}
                box={box}
              />
            ) : (
              results.map(({ png }, at) => (
                <PrintPreviewLabel
                  key={at}
                  isLoading={isLoading}
                  imageUri={png}
                  box={box}
                  backgroundUri={shouldShowBackground ? backgroundUri : undefined}
                />
              ))
            )}
          </GestureView>
          <View style={styles.bars}>
            {warnings.length > 0 && (
              <PrintPreviewWarnings warnings={warnings} containerStyle={snackbarStyle} />
            )}
            <View style={[styles.controls, toolbarStyle]}>
              {labelIds.length > 1 && (
                <NavigationToolbar
                  value={labelPosition}
                  total={labelIds.length}
                  onNext={onNext}
                  onPrevious={onPrevious}
                />
              )}
              <PrintPreviewToolbar
                {...toolbar}
                {...buttons}
                hasBackground={backgroundUri !== undefined}
                shouldShowBackground={shouldShowBackground}
              />
            </View>
          </View>
        </>
      )}
    </View>
  );
};

/**
 * With `box-none` the bars themselves take no touches, so the label can still be moved through the
 * gaps between the buttons.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    area: { flex: 1, backgroundColor: colors.gray200 },
    bars: {
      position: "absolute",
      bottom: 0,
      left: 0,
      right: 0,
      gap: layoutMetrics.margin.med,
      padding: layoutMetrics.margin.med,
      pointerEvents: "box-none",
    },
    // On a phone the toolbars stand above each other.
    controls: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      justifyContent: "space-between",
      gap: layoutMetrics.margin.sm,
      pointerEvents: "box-none",
    },
  });
