/*
 * Builds the label settings of one printer, in one of two forms chosen by isCloudPrinter. For a
 * cloud printer it turns the stored label fields into plain text. For any other it looks up the
 * full device in the store by the printer's id and passes that to the option components, which
 * need more than the shared printer data. The page's button prints an alignment label, and
 * calibration is offered further down for printers without a cutter.
 */
import { useSelector } from "react-redux";
import { Chip } from "../../../components/Chip";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { parseLabelSize } from "../../../peripherals/printers/labelSize";
import { LabelOrientation } from "../../../peripherals/printers/PrinterFields";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { isDefaultAlignment } from "../../alignment";
import { usePrinterCommand } from "../../usePrinterCommand";
import { PrinterAlignmentOptions } from "../labelSettings/PrinterAlignmentOptions";
import { PrinterLabelSizeOptions } from "../labelSettings/PrinterLabelSizeOptions";
import { PrinterOrientationOptions } from "../labelSettings/PrinterOrientationOptions";
import { PrinterTopImage } from "../labelSettings/PrinterTopImage";
import { PrintMediaTypeOptions } from "../labelSettings/PrintMediaTypeOptions";
import { CloudPrinterStatusMessage } from "./CloudPrinterStatusMessage";
import { DetailGroup } from "./DetailGroup";
import type { TabProps } from "./props";
import { TabPage } from "./TabPage";

/** The tab with the settings for a printer's labels. */
export const PrinterLabels = ({ printer }: TabProps) => {
  const { printAlignmentLabel } = usePrinterCommand();
  // Hooks must run on every render, so the lookup is made for cloud printers too, though its
  // result is then left aside. While a local printer has no device in the store, the page has no
  // options.
  const device = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, printer.id));
  const { isCloudPrinter, status, serial, labelSize, labelOrientation } = printer;
  // A size that can't be parsed gives the picture a width of 1 and no height, so it has something
  // to draw.
  return (
    <TabPage
      picture={
        <PrinterTopImage size={parseLabelSize(labelSize) ?? { width: 1 }} orientation={labelOrientation} />
      }
      articleId="PRINTER_SETTINGS_LABEL_SIZES"
      action={{
        text: t("Test alignment"),
        isEnabled: !isCloudPrinter && status === PrinterStatus.READY,
        onPress: () => printAlignmentLabel(serial ?? ""),
      }}
    >
      {isCloudPrinter ? (
        <CloudPrinterAttributes printer={printer} />
      ) : (
        device && <LocalPrinterOptions printer={device} />
      )}
    </TabPage>
  );
};

const LocalPrinterOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { calibrate } = usePrinterCommand();
  // A missing configuration counts as having no cutter. The flag decides two things at once: with
  // a cutter people choose the media type, without one they can run a calibration, and never both.
  const hasCutter = printer.configuration?.cutterInstalled === true;
  return (
    <>
      <PrinterLabelSizeOptions printer={printer} />
      {hasCutter && <PrintMediaTypeOptions printer={printer} />}
      <PrinterOrientationOptions printer={printer} />
      <PrinterAlignmentOptions printer={printer} />
      {!hasCutter && (
        <DetailGroup
          title={t("Calibration")}
          text={t("Align the print area to the labels and measure the distance between stickers.")}
        >
          <Chip icon="cog-clockwise" onPress={() => calibrate(printer.serial ?? "")}>
            {t("Run calibration")}
          </Chip>
        </DetailGroup>
      )}
    </>
  );
};

/** The settings of another device's printer. Only that device can change them. */
const CloudPrinterAttributes = ({
  printer,
}: {
  readonly printer: TabProps["printer"] & { readonly isCloudPrinter: true };
}) => {
  const { labelSize, labelOrientation, horizontalOffset, verticalOffset } = printer;
  // A size without a height is a continuous roll, as nothing but its width is fixed. A missing or
  // unreadable size has no height either and is shown the same way.
  const isContinuous = parseLabelSize(labelSize)?.height === undefined;
  // Missing offsets count as 0, so they give the same answer as offsets that were set to 0.
  const isAutomatic = isDefaultAlignment(labelOrientation, horizontalOffset ?? 0, verticalOffset ?? 0);
  return (
    <>
      <CloudPrinterStatusMessage printer={printer} />
      <DetailGroup
        title={isContinuous ? t("Label width") : t("Label size")}
        text={`${labelSize ?? ""} ${t("inch")}`}
      />
      <DetailGroup title={t("Label type")} text={isContinuous ? t("Continuous feed") : t("Die-cut labels")} />
      <DetailGroup
        title={t("Print direction")}
        text={labelOrientation === LabelOrientation.Normal ? t("Forward") : t("Reversed")}
      />
      <DetailGroup title={t("Alignment")} text={isAutomatic ? t("Automatic") : t("Manual")} />
    </>
  );
};
