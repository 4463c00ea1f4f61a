import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from "react";
import { useSelector, useStore } from "react-redux";
import { useStable } from "../../components/useStable";
import { useToday } from "../../components/useToday";
import { useUnsaved } from "../../components/useUnsaved";
import { pause } from "../../core/async/pause";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { PrintPlace } from "../../rendering/document/template";
import { resetTimer } from "../../state/auth/personAuth";
import { useLabelPrinting } from "../printing/LabelPrintingProvider";
import type { Label, PrintRequest } from "../printing/PrintRequest";
import { confirmQuantity } from "./confirmQuantity";
import { isStillCurrent } from "./isStillCurrent";
import { findValidationError, printFilledIn } from "./printFilledIn";
import { confirmMissingTare } from "./scale/confirmMissingTare";
import { checkIfAllDefaultTareAreValid } from "./scale/defaultTare";
import { findWeightProblem } from "./scale/weighing";
import { useWeightScale } from "./scale/WeightScaleProvider";
import {
  renewDates,
  selectAtPrintTimeState,
  setActiveInputId,
  updateInputValue,
  updateItemOrder,
} from "./state/atPrintTime";
import type { AtPrintTimeState } from "./state/AtPrintTimeState";
import { isProductVariable, PRODUCT_VARIABLE_ITEM_PREFIX } from "./state/inputs";
import { findNextInput } from "./state/nextInput";
import { findSharedVariables } from "./state/productVariables";
import { selectWrittenText } from "./state/writtenText";

interface AtPrintTime {
  readonly place: PrintPlace;
  /**
   * Prints the labels. Gives false when they weren't accepted, and people have been told why. `onComplete` is called
   * after a print that has left nothing to do in the flow.
   */
  readonly handlePrint: (onComplete?: () => void) => Promise<boolean>;
  /** Goes on to the next input. In labels that print by themselves there may be none left, and then it prints. */
  readonly handleNext: (onComplete?: () => void, options?: { readonly skipNonEmptyInputs?: boolean }) => void;
  /** Adds inputs for what the labels say about their product, or removes them. */
  readonly toggleCanEditProduct: () => void;
  readonly isPrinting: boolean;
  /** Shows a reason above the keys until something else is entered. */
  readonly refuse: (reason: string) => void;
  readonly refusal?: Refusal;
  /** The list of products is shown in place of the inputs. */
  readonly isSelectingProduct: boolean;
  readonly setIsSelectingProduct: (isSelecting: boolean) => void;
  /** Shows the outlines of a label's parts, which are also printed. */
  readonly hasLayoutLines: boolean;
  readonly toggleLayoutLines: () => void;
  /** The library that draws the labels. If left out, the usual one does. */
  readonly rasterizer?: string;
  readonly setRasterizer: (rasterizer?: string) => void;
}

interface Refusal {
  /** Rises with each refusal, so that screen readers say the same reason again. */
  readonly number: number;
  readonly reason: string;
  /** The inputs at that time. The refusal goes once they change, unless the labels are its cause. */
  readonly inputs: AtPrintTimeState["inputs"];
  /** That of the scale goes as soon as it has no problem any more, that of the labels with the next try. */
  readonly cause?: "scale" | "labels";
}

/** Milliseconds for which a print shows that nobody has started by hand, so that people notice it. */
const TIME_TO_NOTICE = 1000;

const AtPrintTimeContext = createContext<AtPrintTime | null>(null);

export const useAtPrintTime = (): AtPrintTime => {
  const context = useContext(AtPrintTimeContext);
  if (!context) throw new Error("There is no AtPrintTimeProvider around this");
  return context;
};

interface Props extends Pick<PrintRequest, "countsAsOnHand"> {
  /** As they were when the flow opened. */
  readonly labels: readonly Label[];
  readonly place: PrintPlace;
  readonly usualQuantity?: number;
  /** Several copies are printed as sets of all labels. */
  readonly isCollated: boolean;
  readonly children: ReactNode;
}

/** The actions that all parts of the flow share while it is open. */
export const AtPrintTimeProvider = ({
  labels,
  place,
  usualQuantity = Infinity,
  isCollated,
  countsAsOnHand,
  children,
}: Props) => {
  const store = useStore<State>();
  const { fetchLabelDetails, printLabels } = useLabelPrinting();
  const [isPrinting, setIsPrinting] = useState(false);
  const [refusal, setRefusal] = useState<Refusal>();
  const [isSelectingProduct, setIsSelectingProduct] = useState(false);
  const [hasLayoutLines, setHasLayoutLines] = useState(false);
  const [rasterizer, setRasterizer] = useState<string>();
  const hasPrinted = useRef(false);
  const hasWarnedOfTare = useRef(false);
  const scale = useWeightScale();
  const getFlow = () => selectAtPrintTimeState(store.getState());
  const writtenText = useSelector(selectWrittenText);
  const [printedText, setPrintedText] = useState("");
  useUnsaved(writtenText !== "" && writtenText !== printedText);

  // The flow may be left open over night.
  const today = useToday();
  const countedFrom = useRef(today);
  useEffect(() => {
    if (countedFrom.current !== today) store.dispatch(renewDates());
    countedFrom.current = today;
  }, [today, store]);

  const refuse = useStable((reason: string, cause?: Refusal["cause"]) =>
    setRefusal({ number: (refusal?.number ?? 0) + 1, reason, inputs: getFlow().inputs, cause }),
  );

  const clearScaleInputs = () => {
    const { inputOrder, inputs } = getFlow();
    const weighed = inputOrder.filter((id) => inputs[id]?.weightScaleConfig?.useScale);
    for (const itemId of weighed) store.dispatch(updateInputValue({ itemId, valueOrUpdater: "" }));
    if (weighed[0]) store.dispatch(setActiveInputId(weighed[0]));
  };

  // Always uses the latest weight: while people are asked something, they may put something else on the scale.
  const findScaleProblem = useStable((flow: AtPrintTimeState) => findWeightProblem(scale, flow));
  const takeWeight = (flow: AtPrintTimeState): boolean => {
    const problem = findScaleProblem(flow);
    if (problem) refuse(problem, "scale");
    else scale.requireClear();
    return !problem;
  };

  /** Warns of an unknown container, once while the flow is open. */
  const confirmTare = async (): Promise<boolean> => {
    const flow = getFlow();
    const isWeighed = scale.connected && scale.scaleEnabledItems.length > 0 && !flow.weightScale.scaleTare;
    if (!isWeighed || hasWarnedOfTare.current) return true;
    if (checkIfAllDefaultTareAreValid(flow)) return true;
    hasWarnedOfTare.current = true;
    return confirmMissingTare();
  };

  /** The flow may stand beside a scale for hours, in which the company changes or withdraws its labels. */
  const checkLabels = async (): Promise<boolean> => {
    const isCurrent = await isStillCurrent(labels, getFlow(), fetchLabelDetails);
    if (!isCurrent) refuse(t("This label has changed. Close it to see how it is now."), "labels");
    return isCurrent;
  };

  const handlePrint = useStable(async (onComplete?: () => void): Promise<boolean> => {
    if (isPrinting) return false;
    store.dispatch(resetTimer());
    // The flow may have been open for hours since somebody looked at the dates.
    if (hasPrinted.current || getFlow().config.autoPrint) store.dispatch(renewDates());
    const scaleProblem = findScaleProblem(getFlow());
    const problem = scaleProblem ?? findValidationError(getFlow());
    if (problem) {
      refuse(problem, scaleProblem ? "scale" : undefined);
      return false;
    }
    setIsPrinting(true);
    setRefusal(undefined);
    const settings = {
      isCollated,
      countsAsOnHand,
      debug: hasLayoutLines,
      rasterizer,
      confirm: async (printQuantity: number) =>
        (await confirmQuantity(printQuantity, usualQuantity)) &&
        (await confirmTare()) &&
        (await checkLabels()),
      begin: takeWeight,
    };
    const copies = await printFilledIn(store, printLabels, settings);
    const { autoPrint } = getFlow().config;
    const printsFromScale = autoPrint && scale.connected;
    if (copies === 0 || !printsFromScale) setIsPrinting(false);
    if (copies === 0) {
      // Otherwise the tray on the scale would be tried again and again, whatever people have answered.
      if (autoPrint) scale.requireClear();
      else scale.takeAgain();
      return false;
    }
    hasPrinted.current = true;
    setPrintedText(writtenText);
    store.dispatch(renewDates());
    if (autoPrint || scale.connected) clearScaleInputs();
    if (!autoPrint) onComplete?.();
    if (printsFromScale) {
      await pause(TIME_TO_NOTICE);
      setIsPrinting(false);
    }
    return true;
  });

  const handleNext = useStable<Parameters<AtPrintTime["handleNext"]>, void>(
    (onComplete, { skipNonEmptyInputs = false } = {}) => {
      const next = findNextInput(getFlow(), { skipNonEmptyInputs });
      if (next === undefined) void handlePrint(onComplete);
      else store.dispatch(setActiveInputId(next));
    },
  );

  const toggleCanEditProduct = useStable(() => {
    const { inputOrder, activeInputId = "", labels } = getFlow();
    const others = inputOrder.filter((id) => !isProductVariable(id));
    if (others.length < inputOrder.length) {
      const last = others.at(-1);
      if (isProductVariable(activeInputId) && last) store.dispatch(setActiveInputId(last));
      store.dispatch(updateItemOrder(others));
      return;
    }
    const added = findSharedVariables(labels).map((key) => `${PRODUCT_VARIABLE_ITEM_PREFIX}${key}`);
    store.dispatch(updateItemOrder([...inputOrder, ...added]));
    if (added[0]) store.dispatch(setActiveInputId(added[0]));
  });

  const toggleLayoutLines = useStable(() => setHasLayoutLines(!hasLayoutLines));
  const context = useMemo(
    () => ({
      place,
      handlePrint,
      handleNext,
      toggleCanEditProduct,
      isPrinting,
      refuse,
      refusal,
      isSelectingProduct,
      setIsSelectingProduct,
      hasLayoutLines,
      toggleLayoutLines,
      rasterizer,
      setRasterizer,
    }),
    [
      place,
      handlePrint,
      handleNext,
      toggleCanEditProduct,
      isPrinting,
      refuse,
      refusal,
      isSelectingProduct,
      hasLayoutLines,
      toggleLayoutLines,
      rasterizer,
    ],
  );
  return <AtPrintTimeContext value={context}>{children}</AtPrintTimeContext>;
};
