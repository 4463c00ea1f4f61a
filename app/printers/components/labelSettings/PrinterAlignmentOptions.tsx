import { Button, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import {
  type Alignment,
  getAdjustedVerticalOffset,
  getPrinterDefaultAlignment,
  isDefaultAlignment,
} from "../../alignment";
import { useChangePrinter } from "../../useChangePrinter";
import { DetailGroup } from "../settings/DetailGroup";
import { getSelectedIcon } from "./getSelectedIcon";
import { PrinterAlignmentDrawer } from "./PrinterAlignmentDrawer";

/** Where on a label the print stands. */
export const PrinterAlignmentOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { save } = useChangePrinter();
  const { showPortalAsync } = usePromisePortal();
  const { labelOrientation, labelHorizontalOffset, labelVerticalOffset } = printer.configuration ?? {};
  const alignment: Alignment = {
    horizontalOffset: labelHorizontalOffset ?? 0,
    verticalOffset: labelVerticalOffset ?? 0,
  };
  const isAutomatic = isDefaultAlignment(
    labelOrientation,
    alignment.horizontalOffset,
    alignment.verticalOffset,
  );
  const apply = ({ horizontalOffset, verticalOffset }: Alignment) =>
    save(printer.id, { labelVerticalOffset: verticalOffset, labelHorizontalOffset: horizontalOffset });
  const adjust = async () => {
    const { data } = await showPortalAsync(PrinterAlignmentDrawer, { alignment });
    if (data) await apply(data);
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
            vertical: getAdjustedVerticalOffset(labelOrientation, alignment.verticalOffset),
            horizontal: alignment.horizontalOffset,
          })}
        </Button>
      )}
    </DetailGroup>
  );
};
