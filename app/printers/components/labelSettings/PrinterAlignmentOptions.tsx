/*
 * Offers automatic or manual alignment for one printer and saves the offsets that result. No mode
 * is stored: which chip is selected follows from comparing the stored offsets with the default for
 * the label's orientation. The vertical offset has two forms, the stored one and the one seen on
 * the label, and it is converted on the way into the drawer and back again on the way out.
 */
import { Button, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import {
  type Alignment,
  getAdjustedVerticalOffset,
  getPrinterDefaultAlignment,
  getStoredVerticalOffset,
  isDefaultAlignment,
} from "../../alignment";
import { useChangePrinter } from "../../useChangePrinter";
import { DetailGroup } from "../settings/DetailGroup";
import { getSelectedIcon } from "./getSelectedIcon";
import { PrinterAlignmentDrawer } from "./PrinterAlignmentDrawer";

/** Sets where the printer prints on a label. */
export const PrinterAlignmentOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { save } = useChangePrinter();
  const { showPortalAsync } = usePromisePortal();
  const { labelOrientation, labelHorizontalOffset, labelVerticalOffset } = printer.configuration ?? {};
  // The stored form. An offset that is missing counts as 0.
  const alignment: Alignment = {
    horizontalOffset: labelHorizontalOffset ?? 0,
    verticalOffset: labelVerticalOffset ?? 0,
  };
  const isAutomatic = isDefaultAlignment(
    labelOrientation,
    alignment.horizontalOffset,
    alignment.verticalOffset,
  );
  /** The alignment as people see it on the label. */
  const seen: Alignment = {
    ...alignment,
    verticalOffset: getAdjustedVerticalOffset(labelOrientation, alignment.verticalOffset),
  };
  // Expects the stored form, so an offset that comes from the drawer must be converted first.
  const apply = ({ horizontalOffset, verticalOffset }: Alignment) =>
    save(printer.id, { labelVerticalOffset: verticalOffset, labelHorizontalOffset: horizontalOffset });
  // Tapping Manual changes nothing by itself. Without `data`, as after a cancel, nothing is saved,
  // and if the default offsets are chosen, Automatic stays selected.
  const adjust = async () => {
    const { data } = await showPortalAsync(PrinterAlignmentDrawer, { alignment: seen });
    if (data)
      await apply({
        ...data,
        verticalOffset: getStoredVerticalOffset(labelOrientation, data.verticalOffset),
      });
  };
  return (
    <DetailGroup title={t("Alignment")}>
      <Chip
        icon={getSelectedIcon(isAutomatic)}
        selected={isAutomatic}
        onPress={() => void apply(getPrinterDefaultAlignment(labelOrientation))}
      >
        {t("Automatic")}
      </Chip>
      <Chip
        icon={getSelectedIcon(!isAutomatic)}
        selected={!isAutomatic}
        allowPressWhenSelected
        onPress={() => void adjust()}
      >
        {t("Manual")}
      </Chip>
      {!isAutomatic && (
        <Button asLink onPress={() => void adjust()}>
          {t("vertical %{vertical} horizontal %{horizontal}", {
            vertical: seen.verticalOffset,
            horizontal: seen.horizontalOffset,
          })}
        </Button>
      )}
    </DetailGroup>
  );
};
