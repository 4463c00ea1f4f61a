/*
 * Offers the two print directions and saves the chosen one. The vertical offset is worked out anew
 * for that direction and goes into the same save, so the two are not stored out of step.
 */
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { LabelOrientation } from "../../../peripherals/printers/PrinterFields";
import { getOffsetAfterFlip } from "../../alignment";
import { useChangePrinter } from "../../useChangePrinter";
import { DetailGroup } from "../settings/DetailGroup";
import { getSelectedIcon } from "./getSelectedIcon";

/** Sets which end of a label comes out first. */
export const PrinterOrientationOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { save } = useChangePrinter();
  // Without a stored orientation neither chip is selected.
  const { labelOrientation: current, labelVerticalOffset } = printer.configuration ?? {};
  // A missing offset counts as 0 before it is converted.
  const choose = (labelOrientation: LabelOrientation) =>
    save(printer.id, {
      labelOrientation,
      labelVerticalOffset: getOffsetAfterFlip(labelVerticalOffset ?? 0, labelOrientation),
    });
  // Built on each render, so the labels are translated anew each time.
  const options = [
    { value: LabelOrientation.Normal, label: t("Forward") },
    { value: LabelOrientation.Inverted, label: t("Reversed") },
  ];
  return (
    <DetailGroup title={t("Print direction")}>
      {options.map(({ value, label }) => (
        <Chip
          key={value}
          icon={getSelectedIcon(value === current)}
          selected={value === current}
          onPress={() => void choose(value)}
        >
          {label}
        </Chip>
      ))}
    </DetailGroup>
  );
};
