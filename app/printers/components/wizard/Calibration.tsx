/*
 * Lets people choose a label size, saves the printer with it, and then starts a calibration or
 * closes the wizard. The listed sizes are read from the database once, the printer comes from the
 * store, and a custom size is kept in the setup that the wizard shares. Both footer buttons use
 * the same save and differ only in what follows it.
 */
import { useEffect, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, usePromisePortal } from "../../../components";
import { logLabels } from "../../../core/logging";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { dbManager } from "../../../database";
import { useSave } from "../../../graphql/client";
import { selectPrinterDeviceByDeviceId, startCalibration } from "../../../peripherals/state/printers";
import { useHistory, useParams } from "../../../router";
import { savePrinter } from "../../savePrinter";
import { LabelSizesDrawer } from "../labelSettings/LabelSizesDrawer";
import { getStepPath } from "./paths";
import { PrinterList, PrinterListItem } from "./PrinterList";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

const DEFAULT_LABEL_SIZE = "1x1";

/** The sizes of this location's labels. Undefined while they are being read. */
const useLabelSizes = (): readonly string[] | undefined => {
  const [sizes, setSizes] = useState<readonly string[]>();
  useEffect(() => {
    const read = async () => {
      const rows = await dbManager.connections.write.getRepository("DateCodeTemplate").getSortedLabelSizes();
      // A Set drops repeated sizes and keeps their order: 1x1, 1x1, 2x1 becomes 1x1, 2x1. The list
      // uses the sizes as keys, which have to be unique.
      setSizes([...new Set(rows.map(({ size }) => size))]);
    };
    void read().catch((error: unknown) => {
      logLabels.error("LABEL_SIZES_NOT_READ", error);
      // Without the sizes, people can still type one.
      setSizes([]);
    });
  }, []);
  return sizes;
};

/** The last step: its choice saves the printer. */
export const Calibration = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const history = useHistory();
  const { showPortalAsync } = usePromisePortal();
  const { setup, change, close } = usePrinterSetupWizard();
  const { customSize } = setup;
  const sizes = useLabelSizes();
  const printer = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, printerId));
  // Only a printer that is already configured brings its own size along. The value is read on the
  // first render, so later changes in the store do not replace what people choose.
  const [chosen, setLabelSize] = useState(printer?.configuredPrinter ? printer.labelSize : undefined);
  // The default applies only if it is among the sizes read. With 2x1 alone nothing is preselected,
  // and both buttons stay disabled until a size is chosen.
  const labelSize = chosen || sizes?.find((size) => size === DEFAULT_LABEL_SIZE);
  // A size that is not in the list appears under Custom, such as 3x2 beside 1x1 and 2x1. Until the
  // sizes are read this stays undefined, as a listed size could not be told from a custom one.
  const ownSize = labelSize && sizes && !sizes.includes(labelSize) ? labelSize : undefined;
  /** What to do after saving, by the button that was pressed. */
  const goOn = useRef(close);
  const { save, isSaving } = useSave(
    async (commit) => {
      // The buttons are disabled without a size, but the check also narrows the type for
      // savePrinter.
      if (!labelSize) return;
      await savePrinter(commit, printerId, { labelSize, isShared: setup.isShared }, setup.selectedPrinter);
      // Comes after the await, so if savePrinter throws, neither calibration nor closing follows
      // and people stay on this step.
      goOn.current();
    },
    {
      event: "PRINTER_NOT_CREATED",
      text: t("Error saving printer to device. Please try again."),
      log: logLabels,
    },
  );
  const saveAnd = (next: () => void) => {
    // Has to be set before save is called. A ref changes at once, whereas state would change only
    // with the next render.
    goOn.current = next;
    void save();
  };
  const enterSize = async () => {
    const { data } = await showPortalAsync(LabelSizesDrawer, { labelSize: customSize || DEFAULT_LABEL_SIZE });
    // Without a size from the drawer, the earlier choice stays.
    if (!data) return;
    // The setup remembers the size, so the drawer can start with it next time; the local state
    // selects it now.
    change({ customSize: data });
    setLabelSize(data);
  };
  // Runs only after the save, as the follow-up of the first button.
  const calibrate = () => {
    dispatch(startCalibration(printerId));
    history.push(getStepPath("CALIBRATION_TRANSITION", printerId));
  };
  return (
    <WizardStep
      left="close"
      title={t("Label size and calibration")}
      description={t(
        "Place a roll of labels in the printer, select the size below (width x length), and run printer calibration to align the print head. Label size can be changed later.",
      )}
      footer={
        <>
          <Button loading={isSaving} disabled={isSaving || !labelSize} onPress={() => saveAnd(calibrate)}>
            {t("Run printer calibration")}
          </Button>
          <Button
            outlined
            loading={isSaving}
            disabled={isSaving || !labelSize}
            onPress={() => saveAnd(close)}
          >
            {t("Skip calibration")}
          </Button>
        </>
      }
    >
      <PrinterList title={t("Label size")} isLoading={!sizes}>
        {sizes?.map((size) => (
          <PrinterListItem
            key={size}
            title={t("%{size} inch", { size })}
            iconName="sticker-outline"
            isSelected={size === labelSize}
            onPress={() => setLabelSize(size)}
          />
        ))}
        <PrinterListItem
          title={ownSize ? t("Custom %{customSize} inch", { customSize: ownSize }) : t("Custom")}
          iconName="sticker-outline"
          isSelected={Boolean(ownSize)}
          onPress={() => void enterSize()}
        />
      </PrinterList>
    </WizardStep>
  );
};
