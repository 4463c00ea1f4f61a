import { createContext, type ReactNode, useContext, useMemo, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { useStable } from "../../../components/useStable";
import type { State } from "../../../core/store/state";
import { mass, type MassQuantity } from "../../../scale/mass";
import type { WeightReading } from "../../../scale/scaleFormats";
import { useWeightScaleReading } from "../../../scale/useWeightScaleReading";
import {
  selectAtPrintTimeState,
  selectConfig,
  selectInputOrder,
  selectInputs,
  selectWeighedInput,
  setScaleTare,
} from "../state/atPrintTime";
import type { Tare } from "../state/AtPrintTimeState";
import { createLabelContext } from "../state/renderContext";
import { findDefaultTare, getTarePrecision, INITIAL_TARE } from "./defaultTare";

export const WeightScaleMode = { Default: "default", ManualTare: "manualTare" } as const;
export type WeightScaleMode = (typeof WeightScaleMode)[keyof typeof WeightScaleMode];

export interface WeightScale {
  readonly connected: boolean;
  /** There was a scale, which was unplugged or switched off. */
  readonly isMissing: boolean;
  /** The last printed product has left the scale. */
  readonly hasCleared: boolean;
  /** The weight without the container. While the container itself is weighed, the weight of that. */
  readonly netWeight: MassQuantity | null;
  /** The weight as the scale gives it. */
  readonly grossWeight: MassQuantity | null;
  readonly mode: WeightScaleMode;
  /** Ids of the inputs that get their value from the scale. */
  readonly scaleEnabledItems: readonly string[];
  readonly scaleTare: Tare;
  readonly reading: WeightReading | null;
  /** The load is more than the scale can weigh, or less than nothing. */
  readonly isOutOfRange: boolean;
  readonly beginManualTare: () => void;
  /** Takes the present load for the container. */
  readonly tareScale: () => void;
  /** Weighs without a container, and stops weighing one. */
  readonly clearTare: () => void;
  /** Waits until the present load has left the scale before the next weight counts. */
  readonly requireClear: () => void;
  readonly takeAgain: () => void;
}

const nothing = () => {};

const DEFAULT_WEIGHT_SCALE_CONTEXT_VALUE: WeightScale = {
  connected: false,
  isMissing: false,
  hasCleared: true,
  netWeight: null,
  grossWeight: null,
  mode: WeightScaleMode.Default,
  scaleEnabledItems: [],
  scaleTare: INITIAL_TARE,
  reading: null,
  isOutOfRange: false,
  beginManualTare: nothing,
  tareScale: nothing,
  clearTare: nothing,
  requireClear: nothing,
  takeAgain: nothing,
};

const WeightScaleContext = createContext(DEFAULT_WEIGHT_SCALE_CONTEXT_VALUE);

export const useWeightScale = (): WeightScale => useContext(WeightScaleContext);

/** The weight of the container: as somebody has weighed it, or else as the label says. */
const selectTare = (state: State): Tare => {
  const flow = selectAtPrintTimeState(state);
  const { scaleTare } = flow.weightScale;
  if (scaleTare) return scaleTare;
  const { itemId, labelId } = selectWeighedInput(state) ?? {};
  const label = flow.labels.find(({ id }) => id === labelId);
  // Most tares are numbers, and this runs at every change. So only texts are evaluated as formulas.
  const evaluate = (value: unknown) =>
    typeof value === "string" ? createLabelContext(flow, labelId).tryEvaluate(value) : value;
  return (itemId && label && findDefaultTare(label, itemId, evaluate)) || INITIAL_TARE;
};

const isSameTare = (one: Tare, other: Tare) =>
  one.value === other.value && one.unit === other.unit && one.precision === other.precision;

/** Shares this device's scale with all parts of the flow. */
export const WeightScaleProvider = ({ children }: { readonly children: ReactNode }) => {
  const dispatch = useDispatch();
  const { autoPrint } = useSelector(selectConfig);
  const inputOrder = useSelector(selectInputOrder);
  const inputs = useSelector(selectInputs);
  const scaleTare = useSelector(selectTare, isSameTare);
  const [mode, setMode] = useState<WeightScaleMode>(WeightScaleMode.Default);

  // The scale counts as empty at zero, with the container alone, or below zero by its weight if it was zeroed with the
  // container on it.
  const clearReadingTargets = useMemo(
    () => [0, scaleTare, { ...scaleTare, value: -scaleTare.value }],
    [scaleTare],
  );
  const scale = useWeightScaleReading({
    // Without a press on a button nobody checks whether the last product still lies there.
    requireClearOnFirstReading: autoPrint,
    clearReadingTargets,
  });
  const { device, reading, connected, hasCleared, isOutOfRange, requireClear, takeAgain } = scale;

  const beginManualTare = useStable(() => setMode(WeightScaleMode.ManualTare));
  const setTare = useStable((tare: Tare) => {
    dispatch(setScaleTare(tare));
    setMode(WeightScaleMode.Default);
  });
  const tareScale = useStable(() => {
    if (reading?.isStable)
      setTare({ value: reading.value, unit: reading.unit, precision: getTarePrecision(reading.value) });
  });
  const clearTare = useStable(() => setTare(INITIAL_TARE));
  const scaleEnabledItems = useMemo(
    () => inputOrder.filter((id) => inputs[id]?.weightScaleConfig?.useScale),
    [inputOrder, inputs],
  );

  const context = useMemo((): WeightScale => {
    const grossWeight = connected && reading ? mass(reading.value, reading.unit) : null;
    const isWeighingContainer = mode === WeightScaleMode.ManualTare;
    return {
      connected,
      isMissing: device !== undefined && !connected,
      hasCleared,
      grossWeight,
      netWeight: isWeighingContainer
        ? grossWeight
        : (grossWeight?.subtract(scaleTare.value, scaleTare.unit) ?? null),
      mode,
      scaleEnabledItems,
      scaleTare,
      reading: connected ? reading : null,
      isOutOfRange,
      beginManualTare,
      tareScale,
      clearTare,
      requireClear,
      takeAgain,
    };
  }, [
    device,
    connected,
    hasCleared,
    reading,
    mode,
    scaleEnabledItems,
    scaleTare,
    isOutOfRange,
    beginManualTare,
    tareScale,
    clearTare,
    requireClear,
    takeAgain,
  ]);
  return <WeightScaleContext value={context}>{children}</WeightScaleContext>;
};
