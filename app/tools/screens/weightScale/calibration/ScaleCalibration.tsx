import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Divider,
  Orientation,
  type PopupProps,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../../components";
import { BottomActionButton } from "../../../../components/BottomActionButton";
import { confirm } from "../../../../components/confirm";
import { DrawerHeader } from "../../../../components/Drawer/DrawerHeader";
import { DialogFrame } from "../../../../components/portal/Layer";
import { useStable } from "../../../../components/useStable";
import { now } from "../../../../core/time";
import { t } from "../../../../core/translator";
import { useSave } from "../../../../graphql/client";
import type { Calibration } from "../../../../scale/calibration";
import { type MassUnit, mass } from "../../../../scale/mass";
import { useWeightScaleReading } from "../../../../scale/useWeightScaleReading";
import { ScaleCalibrationInput } from "./ScaleCalibrationInput";
import {
  ScaleCalibrationPrepChecklist,
  ScaleCalibrationPrepInfo,
  ScaleCalibrationPrepInstructions,
} from "./ScaleCalibrationPrep";
import { ScaleCalibrationReading } from "./ScaleCalibrationReading";

/** As a share of the standard weight. Only a broken scale is wrong by more, so a larger error is likely a typo. */
const LARGEST_ERROR = 0.1;
/** Grams. A scale is hardly ever off by as much, so a tray may lie there, or one that was tared is gone. */
const SMALLEST_LOAD = 10;

/** First the empty scale is set to zero, then people put a standard weight on it and enter its mass. */
export const ScaleCalibration = ({ cancel, complete }: PopupProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const isLandscape = useDimensions().orientation === Orientation.Landscape;
  const { device, connected, uncalibratedReading, lastCalibration, setCalibration } = useWeightScaleReading();
  const [isChecklistDone, setIsChecklistDone] = useState(false);
  /** Reading of the empty scale, in grams. */
  const [zero, setZero] = useState<number>();
  const [massUnit, setMassUnit] = useState<MassUnit>("g");

  const actual = uncalibratedReading && mass(uncalibratedReading.value, uncalibratedReading.unit).as("g");
  const isStable = uncalibratedReading?.isStable === true;
  const weight = actual && actual.subtract(zero ?? 0, "g").as(massUnit);

  /** Takes the reading after the question, as somebody may have emptied the scale for it. */
  const takeZero = useStable(() => {
    if (connected && isStable) setZero(actual?.value);
  });
  /** Asks whether the scale is empty and at zero: what it is off by now would be wrong in the weights on all labels. */
  const checkAndTakeZero = async () => {
    if (!actual || !weight) return;
    const reading = `${t("Scale Reading")}: ${weight.format(2)} ${massUnit}`;
    const question = {
      ...(actual.value > 0
        ? { title: t("Is the scale empty?"), text: reading }
        : {
            title: t("Is the scale at zero?"),
            text: `${reading}\n${t("What was tared is no longer there. Press the zero button on the scale itself first.")}`,
          }),
      confirmText: t("Yes"),
      cancelText: t("No"),
    };
    if (Math.abs(actual.value) < SMALLEST_LOAD || (await confirm(question))) takeZero();
  };

  const { save, isSaving } = useSave(
    async (_commit, calibration: Calibration) => {
      await setCalibration(calibration);
      complete();
    },
    { event: "SCALE_CALIBRATION_FAILED", text: t("The calibration could not be saved."), isTap: false },
  );

  /**
   * Asks before it saves a weight far from the reading: a typo, or a tray below the standard weight, would make the
   * weights on all labels wrong.
   */
  const checkAndSave = async (target: number) => {
    if (!actual || !weight || zero === undefined) return;
    // Built before the question: somebody may take the weight off the scale while it is open, or before "Try again".
    const calibration: Calibration = {
      dataPoints: [
        // A scale reads 0 after it was switched off and on while empty.
        { target: 0, actual: 0, massUnit: "g" },
        { target: 0, actual: zero, massUnit: "g" },
        { target, actual: actual.as(massUnit).value, massUnit },
      ],
      date: now().unix(),
      serial: device?.typeIds.WEIGHT_SCALE,
    };
    const error = mass(Math.abs(target - weight.value), massUnit);
    const isClose = error.value <= LARGEST_ERROR * target && error.as("g").value < SMALLEST_LOAD;
    const question = {
      title: t("Is this weight right?"),
      text: t("The scale says %{reading} %{massUnit}, and you have entered %{target} %{massUnit}.", {
        reading: weight.format(2),
        target,
        massUnit,
      }),
      confirmText: t("Yes, it is right"),
    };
    if (isClose || (await confirm(question))) await save(calibration);
  };

  const getStep = () => {
    if (zero !== undefined)
      return (
        <ScaleCalibrationInput
          weight={weight}
          isStable={isStable}
          massUnit={massUnit}
          setMassUnit={setMassUnit}
          disconnected={!connected}
          isSaving={isSaving}
          onSave={(target) => void checkAndSave(target)}
        />
      );
    return (
      <>
        <ScrollView contentContainerStyle={[styles.prep, isLandscape && styles.sideBySide]}>
          <View style={isLandscape && styles.half}>
            {isChecklistDone ? (
              <ScaleCalibrationPrepInstructions />
            ) : (
              <ScaleCalibrationPrepInfo lastCalibration={lastCalibration} />
            )}
          </View>
          <View style={isLandscape && styles.half}>
            {isChecklistDone ? (
              <ScaleCalibrationReading
                value={weight?.value ?? 0}
                display={weight?.format(2) ?? "---"}
                massUnit={massUnit}
                disconnected={!connected}
              />
            ) : (
              <ScaleCalibrationPrepChecklist />
            )}
          </View>
        </ScrollView>
        {isChecklistDone ? (
          <BottomActionButton
            key="zero"
            buttonText={t("Zero Scale")}
            disabled={!connected || !isStable}
            onPress={() => void checkAndTakeZero()}
          />
        ) : (
          <BottomActionButton buttonText={t("Continue")} onPress={() => setIsChecklistDone(true)} />
        )}
      </>
    );
  };
  return (
    <DialogFrame onDismiss={cancel} style={styles.screen}>
      <DrawerHeader title={t("Calibrate scale")} onClose={cancel} />
      <Divider />
      {getStep()}
    </DialogFrame>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { backgroundColor: colors.background },
    prep: { flexGrow: 1, justifyContent: "center" },
    sideBySide: { flexDirection: "row", alignItems: "center" },
    half: { flex: 1, alignItems: "center" },
  });
