/*
 * Draws one label as a tile and passes presses on it to `usePressLabel`. The label comes from a
 * Relay fragment. The size of the tile, the status of the printer and the size of utility labels
 * come from the Redux store. All that the tile shows is worked out anew on each render. A tap is
 * also counted by `useMultiPrintTip`, while a long press is not.
 */
import { useSelector } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { getLabelName } from "../../../core/labelNames";
import { getLabelSize } from "../../../peripherals/printers/labelSize";
import { selectUtilityLabelSize } from "../../../peripherals/state/printers";
import { selectLabelCardSize } from "../../../state/settings/selectors";
import { needsInput } from "../../printing/PrintRequest";
import { selectStatusForLabel } from "../printers/printerOfSize";
import type { SingleLabelCard_label$key } from "./__generated__/SingleLabelCard_label.graphql";
import { correctColor } from "./colors";
import { LabelCard } from "./LabelCard";
import { useMultiPrintTip } from "./useMultiPrintTip";
import { usePressLabel } from "./usePressLabel";

const labelFragment = graphql`
  fragment SingleLabelCard_label on Label {
    id
    name
    autoPrintOnAptCompleted
    requiresInput
    template {
      id
      width
      height
      requiresInput
      requiresAuth
      glyphor
      media {
        id
        name
      }
    }
    category {
      id
      color
    }
    imageFile {
      id
      fileURI
    }
    product {
      id
      name
    }
  }
`;

interface Props {
  readonly label: SingleLabelCard_label$key;
  /** The place of the tile, for the log. */
  readonly source?: string;
  readonly shouldHideMultiPrintTip?: boolean;
  readonly onMultiPrintTipShown?: () => void;
}

/**
 * Used where the category or its colour is null. An empty string passes the `??` and gets the grey
 * "efefef" of `correctColor` instead.
 */
const NO_CATEGORY_COLOR = "ffffff";

/** The tile of a label. A tap prints one. */
export const SingleLabelCard = ({
  label: key,
  source,
  shouldHideMultiPrintTip = false,
  onMultiPrintTipShown,
}: Props) => {
  const label = useFragment(labelFragment, key);
  const labelCardSize = useSelector(selectLabelCardSize);
  const printerStatus = useSelector(selectStatusForLabel(label.template));
  const utilityLabelSize = useSelector(selectUtilityLabelSize);
  const press = usePressLabel(source);
  const countPress = useMultiPrintTip(shouldHideMultiPrintTip, onMultiPrintTipShown);
  const { template } = label;
  // Stands below all hooks, since React needs the same hooks on each render. So the selector above
  // is also built for a label without a template.
  if (!template) return null;
  // What is pressed needs a name and a template that are not null, so a missing name becomes "".
  const pressed = { ...label, name: label.name ?? "", template };
  const { width, height, media } = template;
  // A template without a positive width takes the size of utility labels. With a width of 2 but a
  // height of 0 or null there is no size, and the tile shows "" unless the media has a name, which
  // comes first anyway.
  const size = width && width > 0 ? height && getLabelSize(width, height) : utilityLabelSize;
  return (
    <LabelCard
      text={getLabelName(label)}
      categoryColor={correctColor(label.category?.color ?? NO_CATEGORY_COLOR)}
      imageUri={label.imageFile?.fileURI}
      requiresInput={needsInput(label)}
      labelCardSize={labelCardSize}
      labelSize={media?.name || size || ""}
      printerStatus={printerStatus}
      onPress={() => {
        // Returns before anything has printed and handles its own failures, so the tap is counted
        // whatever comes of it.
        press(pressed, false);
        countPress();
      }}
      onLongPress={() => press(pressed, true)}
    />
  );
};
