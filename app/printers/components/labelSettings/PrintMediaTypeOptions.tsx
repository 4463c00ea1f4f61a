/*
 * Switches a printer between die-cut labels and continuous stock. The current kind isn't stored on
 * its own but read from the label size, which has no height for continuous stock. Either chip
 * leads to `apply`, which saves the new size and then sends two settings that match it to the
 * printer. For die-cut labels a height has to be found first, from the known sizes or by asking.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { getLabelSize, labelSizeOf, parseLabelSize } from "../../../peripherals/printers/labelSize";
import { selectVirtualLabelSizes } from "../../../peripherals/state/printerLabelSizes";
import { setVar } from "../../../peripherals/zebra/SGD";
import { HeadCloseAction, PostPrintAction } from "../../../peripherals/zebra/values";
import { useChangePrinter } from "../../useChangePrinter";
import { usePrinterCommand } from "../../usePrinterCommand";
import { DetailGroup } from "../settings/DetailGroup";
import { getSelectedIcon } from "./getSelectedIcon";
import { LabelSizesDrawer } from "./LabelSizesDrawer";

interface Handling {
  readonly printMode: string;
  readonly headCloseAction: string;
}

/** Continuous stock is cut behind each label. */
const CONTINUOUS: Handling = {
  printMode: PostPrintAction.DelayedCutter,
  headCloseAction: HeadCloseAction.NoMotion,
};
const DIE_CUT: Handling = { printMode: PostPrintAction.TearOff, headCloseAction: HeadCloseAction.Feed };

/** Chooses between single labels and continuous stock, for printers with a cutter. */
export const PrintMediaTypeOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id, serial } = printer;
  const labelSize = labelSizeOf(printer);
  // A printer without a readable size gets width 1 and no height, and so is shown as continuous.
  const { width = 1, height } = parseLabelSize(labelSize) ?? {};
  const isContinuous = height === undefined;
  // A stock would bring its own settings along: whoever has put it in chooses it by its name.
  const sizes = useSelector(selectVirtualLabelSizes);
  const { showPortalAsync } = usePromisePortal();
  const { save } = useChangePrinter();
  const { sendCommand } = usePrinterCommand();

  // Saving comes first, and if it fails, nothing is sent, so the printer isn't switched to a kind
  // of stock that its saved size contradicts. The media profile is cleared together with the size.
  const apply = async (size: string, { printMode, headCloseAction }: Handling) => {
    if (!(await save(id, { labelSize: size, mediaProfile: null }))) return;
    sendCommand(serial ?? "", setVar("media.printmode", printMode));
    sendCommand(serial ?? "", setVar("ezpl.head_close_action", headCloseAction));
  };
  const takeDieCutLabels = async () => {
    // The first known size of exactly this width wins: at width 4, a list of 4x6 and then 4x3
    // gives 4x6. Only when no width matches does the drawer open.
    const known = sizes.find((size) => size.width === width);
    // Nobody knows how long the labels are: whoever puts them in does.
    const size = known
      ? getLabelSize(known.width, known.height)
      : (await showPortalAsync(LabelSizesDrawer, { labelSize })).data;
    // If the drawer is left without a size, nothing is saved or sent.
    if (size) await apply(size, DIE_CUT);
  };
  // The continuous chip can be pressed while it is selected, which saves the size and sends both
  // settings once more.
  return (
    <DetailGroup title={t("Label type")}>
      <Chip
        icon={getSelectedIcon(!isContinuous)}
        selected={!isContinuous}
        onPress={() => void takeDieCutLabels()}
      >
        {t("Die-cut labels")}
      </Chip>
      <Chip
        icon={getSelectedIcon(isContinuous)}
        selected={isContinuous}
        allowPressWhenSelected
        onPress={() => void apply(getLabelSize(width), CONTINUOUS)}
      >
        {t("Continuous feed")}
      </Chip>
    </DetailGroup>
  );
};
