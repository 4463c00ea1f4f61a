/*
 * Shows which labels a printer holds and lets a person choose others, by profile or by size. A
 * choice runs through a searchable list and, for a custom size, a second drawer; the value is then
 * turned into the fields to save. Calibration is offered only after a save that succeeded.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { SectionalSelectDrawer } from "../../../components/SelectDrawer";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { labelSizeOf } from "../../../peripherals/printers/labelSize";
import {
  selectLabelSizesGroupedByVirtual,
  selectProfileByIdOrSize,
} from "../../../peripherals/state/printerLabelSizes";
import {
  CUSTOM_LABEL_SIZE,
  buildLabelSizeSections,
  getLabelSizeDisplay,
  getNewLabels,
} from "../../labelSizeChoice";
import { useChangePrinter } from "../../useChangePrinter";
import { useOfferCalibration } from "../../useOfferCalibration";
import { DetailGroup } from "../settings/DetailGroup";
import { LabelSizesDrawer } from "./LabelSizesDrawer";

/** Sets the size of the labels in the printer. */
export const PrinterLabelSizeOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id, serial, configuration } = printer;
  const labelSize = labelSizeOf(printer);
  const mediaProfile = configuration?.mediaProfile;
  const { showPortalAsync } = usePromisePortal();
  const { save } = useChangePrinter();
  const offerCalibration = useOfferCalibration();
  const known = useSelector(selectLabelSizesGroupedByVirtual);
  // May find nothing although the printer names a profile; the chip then shows the size alone.
  const profile = useSelector((state: State) => selectProfileByIdOrSize(state, mediaProfile));

  // Gives undefined when the list is closed without a choice. Cancelling the custom size calls
  // this again, so the person is back at the list and can leave from there.
  const choose = async (): Promise<string | undefined> => {
    const { data } = await showPortalAsync(SectionalSelectDrawer<string>, {
      title: known.profiles.length > 0 ? t("Label profile") : t("Label size"),
      closeIcon: "arrow-left",
      searchable: true,
      sections: buildLabelSizeSections(known, labelSize),
      selected: mediaProfile || labelSize,
    });
    // A cancelled list also ends here, because its missing value differs from the custom entry.
    if (data?.value !== CUSTOM_LABEL_SIZE) return data?.value;
    const custom = await showPortalAsync(LabelSizesDrawer, { labelSize });
    return custom.cancelled ? choose() : custom.data;
  };
  const change = async () => {
    const value = await choose();
    // Stays falsy without a value, and then neither the save nor the calibration below is reached.
    const labels = value && getNewLabels(value, known, { labelSize, mediaProfile });
    if (labels && (await save(id, labels))) await offerCalibration(serial ?? "");
  };
  return (
    <DetailGroup title={mediaProfile ? t("Label profile") : t("Label size")}>
      <Chip icon="label-outline" trailingIcon="menu-down" onPress={() => void change()}>
        {profile && mediaProfile
          ? `${profile.label} (${getLabelSizeDisplay(labelSize)})`
          : getLabelSizeDisplay(labelSize) || t("Choose a size")}
      </Chip>
    </DetailGroup>
  );
};
