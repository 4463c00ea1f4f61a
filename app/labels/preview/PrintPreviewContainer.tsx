import { useCallback, useMemo, useState } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { useSelector } from "react-redux";
import { Loader } from "../../components";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { textCanvases } from "../../platform/textCanvas";
import type { PrintLabel } from "../../printing/queue/PrintObject";
import { SupportedRasterizers } from "../../rendering/pipeline/LabelImage";
import { selectIsKevraAdmin } from "../../state/auth/personAuth";
import { PrintPreviewContent } from "./PrintPreviewContent";
import { type PreviewRequest, useLabelImages } from "./useLabelImages";

interface PreviewLabel extends PrintLabel {
  readonly template: PrintLabel["template"] & {
    /** A file with what is already printed on the paper. */
    readonly backgroundUri?: string;
  };
}

interface Props extends Pick<PreviewRequest, "renderContext" | "place"> {
  /** A new array whenever something in the labels has changed. */
  readonly labels: readonly PreviewLabel[];
  /** The label that is being filled in. It is shown until somebody wants to see another. */
  readonly labelId?: string;
  /** The printer's dots per inch. */
  readonly dpi?: number;
  readonly rasterizer?: string;
  /** The lines are also printed. */
  readonly shouldShowLayoutLines: boolean;
  readonly toggleLayoutLines: () => void;
  readonly toolbarStyle?: StyleProp<ViewStyle>;
  readonly snackbarStyle?: StyleProp<ViewStyle>;
}

const ALL_RASTERIZERS = [SupportedRasterizers.Inkvel, SupportedRasterizers.Skia];

/** Shows the labels of a print one by one, as they would come out now. */
export const PrintPreviewContainer = ({
  labels,
  labelId,
  renderContext,
  place,
  dpi = DEFAULT_PRINT_DPI,
  rasterizer = SupportedRasterizers.Inkvel,
  shouldShowLayoutLines,
  ...rest
}: Props) => {
  const [chosen, setChosen] = useState(0);
  const [followed, setFollowed] = useState<string>();
  if (labelId !== followed) {
    setFollowed(labelId);
    setChosen(
      Math.max(
        0,
        labels.findIndex(({ id }) => id === labelId),
      ),
    );
  }
  const [shouldShowBackground, setShouldShowBackground] = useState(true);
  // Asked here, since the preview may stay open when somebody else signs in.
  const canCompare = useSelector(selectIsKevraAdmin) && textCanvases.isAvailable;
  const [wantsToCompare, setWantsToCompare] = useState(false);
  const isComparing = canCompare && wantsToCompare;
  const rasterizers = useMemo(
    () => (isComparing ? ALL_RASTERIZERS : [rasterizer]),
    [isComparing, rasterizer],
  );
  const toggleShowBackground = useCallback(() => setShouldShowBackground((isShown) => !isShown), []);
  const togglePreviewMode = useCallback(() => setWantsToCompare((isOn) => !isOn), []);
  const position = Math.min(chosen, labels.length - 1);
  const { images, isLoading } = useLabelImages({
    labels,
    position,
    renderContext,
    place,
    dpi,
    debug: shouldShowLayoutLines,
    rasterizers,
  });
  // The label's size is known only with its first image.
  if (!images) return <Loader delay={300} />;
  return (
    <PrintPreviewContent
      {...rest}
      results={images.results}
      isLoading={isLoading}
      labelId={images.labelId}
      labelIds={labels.map(({ id }) => id)}
      labelPosition={position + 1}
      onNext={() => setChosen(position + 1)}
      onPrevious={() => setChosen(position - 1)}
      backgroundUri={labels.find(({ id }) => id === images.labelId)?.template.backgroundUri}
      shouldShowBackground={shouldShowBackground}
      toggleShowBackground={toggleShowBackground}
      shouldShowLayoutLines={shouldShowLayoutLines}
      togglePreviewMode={canCompare ? togglePreviewMode : undefined}
    />
  );
};
