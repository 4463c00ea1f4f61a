/*
 * Shows the sources as radio buttons in a bottom sheet. A choice is reported through the callback
 * and then closes the sheet, while closing it in another way reports no source.
 */
import type { PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { type RadioOption, RadioButtons } from "../../../components/RadioButtons";
import { t } from "../../../core/translator";
import type { MeasurementSource } from "../../../listEngine/measurement";

interface Props extends PopupProps {
  /**
   * The caller has already reduced these to the sources that the item allows.
   */
  readonly data: readonly RadioOption<MeasurementSource>[];
  readonly selectedControl: MeasurementSource;
  readonly onMeasurementControlChange: (source: MeasurementSource) => void;
}

/** Lets people choose the source of a value: by hand, probe or sensor. */
export const SelectMeasurementDevice = ({
  data,
  selectedControl,
  onMeasurementControlChange,
  open,
  cancel,
}: Props) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    accessibilityLabel={t("Measure with")}
    overlayAccessibilityLabel={t("Close")}
    contentProps={{ contentContainerStyle: { padding: 0 } }}
    renderContent={() => (
      <RadioButtons
        accessibilityLabel={t("Measure with")}
        data={data}
        value={selectedControl}
        onValueChange={(source) => {
          onMeasurementControlChange(source);
          // `cancel` closes the sheet after a choice too, so whoever opens it must not take a
          // cancelled popup to mean that nothing was chosen.
          cancel();
        }}
      />
    )}
  />
);
