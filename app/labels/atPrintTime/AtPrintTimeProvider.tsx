import { createContext, type ReactNode, useContext, useMemo, useRef, useState } from "react";
import { useSelector, useStore } from "react-redux";
import { useStable } from "../../components/useStable";
import { useUnsaved } from "../../components/useUnsaved";
import { pause } from "../../core/async/pause";
import type { State } from "../../core/store/state";
import type { PrintPlace } from "../../rendering/document/template";
import { resetTimer } from "../../state/auth/personAuth";
import { usePrintLabels } from "../printing/LabelPrintingProvider";
import { confirmQuantity } from "./confirmQuantity";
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
import { parseProductVariables } from "./state/productVariables";
import { selectWrittenText } from "./state/writtenText";

interface AtPrintTime {
  readonly place: PrintPlace;
  /**
   * `onComplete` hears of a print after which the flow has nothing more to do. Gives whether it was accepted; otherwise people
   * have been told why not.
   */
  readonly handlePrint: (onComplete?: () => void) => Promise<boolean>;
  /** Goes on to the next input. Labels that print by themselves may have none left: then it prints. */
  readonly handleNext: (onComplete?: () => void, options?: { readonly skipNonEmptyInputs?: boolean }) => void;
  /** Offers what the labels say of their product for changes, or no longer. */
  readonly toggleCanEditProduct: () => void;
  readonly isPrinting: boolean;
  /** Says above the keys why something cannot be, until something else is entered. */
  readonly refuse: (reason: string) => void;
  readonly refusal?: Refusal;
  /** The products stand in the place of the inputs. */
  readonly isSelectingProduct: boolean;
  readonly setIsSelectingProduct: (isSelecting: boolean) => void;
  /** The outlines of a label's parts are shown, and printed. */
  readonly hasLayoutLines: boolean;
  readonly toggleLayoutLines: () => void;
  /** What draws the labels, where it isn't the usual one. */
  readonly rasterizer?: string;
  readonly setRasterizer: (rasterizer?: string) => void;
}

interface Refusal {
  /** The same reason again is said again. */
  readonly number: number;
  readonly reason: string;
  /** As they were then. */
  readonly inputs: AtPrintTimeState["inputs"];
  /** It is over as soon as the scale is well. */
  readonly isOfScale?: boolean;
}

/** Milliseconds. Nobody has pressed anything, so people have to see that it prints. */
const TIME_TO_NOTICE = 1000;

const AtPrintTimeContext = createContext<AtPrintTime | null>(null);

export const useAtPrintTime = (): AtPrintTime => {
  const context = useContext(AtPrintTimeContext);
  if (!context) throw new Error("There is no AtPrintTimeProvider around this");
  return context;
};

interface Props {
  readonly place: PrintPlace;
  readonly usualQuantity?: number;
  /** Copies of several labels come as sets. */
  readonly isCollated: boolean;
  readonly onPrinted?: (copies: number) => void;
  readonly children: ReactNode;
}

/** What all parts of the flow can do, for as long as it is open. */
export const AtPrintTimeProvider = ({
  place,
  usualQuantity = Infinity,
  isCollated,
  onPrinted,
  children,
}: Props) => {
  const store = useStore<State>();
  const printLabels = usePrintLabels();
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

  const refuse = useStable((reason: string, isOfScale?: boolean) =>
    setRefusal({ number: (refusal?.number ?? 0) + 1, reason, inputs: getFlow().inputs, isOfScale }),
  );

  const clearScaleInputs = () => {
    const { inputOrder, inputs } = getFlow();
    const weighed = inputOrder.filter((id) => inputs[id]?.weightScaleConfig?.useScale);
    for (const itemId of weighed) store.dispatch(updateInputValue({ itemId, valueOrUpdater: "" }));
    if (weighed[0]) store.dispatch(setActiveInputId(weighed[0]));
  };

  // People may put something else on the scale while they are asked.
  const findScaleProblem = useStable((flow: AtPrintTimeState) => findWeightProblem(scale, flow));
  const takeWeight = (flow: AtPrintTimeState): boolean => {
    const problem = findScaleProblem(flow);
    if (problem) refuse(problem, true);
    else scale.requireClear();
    return !problem;
  };

  /** Once for each opening. */
  const confirmTare = async (): Promise<boolean> => {
    const flow = getFlow();
    const isWeighed = scale.connected && scale.scaleEnabledItems.length > 0 && !flow.weightScale.scaleTare;
    if (!isWeighed || hasWarnedOfTare.current) return true;
    if (checkIfAllDefaultTareAreValid(flow)) return true;
    hasWarnedOfTare.current = true;
    return confirmMissingTare();
  };

  const handlePrint = useStable(async (onComplete?: () => void): Promise<boolean> => {
    if (isPrinting) return false;
    store.dispatch(resetTimer());
    // Where it stays open, hours may have passed since somebody looked at the dates.
    if (hasPrinted.current || getFlow().config.autoPrint) store.dispatch(renewDates());
    const scaleProblem = findScaleProblem(getFlow());
    const problem = scaleProblem ?? findValidationError(getFlow());
    if (problem) {
      refuse(problem, scaleProblem !== undefined);
      return false;
    }
    setIsPrinting(true);
    const settings = {
      isCollated,
      debug: hasLayoutLines,
      rasterizer,
      confirm: async (printQuantity: number) =>
        (await confirmQuantity(printQuantity, usualQuantity)) && (await confirmTare()),
      begin: takeWeight,
    };
    const copies = await printFilledIn(store, printLabels, settings);
    const { autoPrint } = getFlow().config;
    const printsFromScale = autoPrint && scale.connected;
    if (copies === 0 || !printsFromScale) setIsPrinting(false);
    if (copies === 0) {
      // By itself the same tray would be tried again and again, whatever people have answered.
      if (autoPrint) scale.requireClear();
      else scale.takeAgain();
      return false;
    }
    hasPrinted.current = true;
    setPrintedText(writtenText);
    onPrinted?.(copies);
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
    const variables = [...new Set(labels.flatMap(parseProductVariables))];
    const added = variables.map((key) => `${PRODUCT_VARIABLE_ITEM_PREFIX}${key}`);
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
