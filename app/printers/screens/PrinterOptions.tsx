/*
 * Lets a user tune how a printer prints. Orientation, darkness, speed and offsets are part of the
 * stored configuration and are saved one change at a time, with no save button. The media type is
 * not stored here: its buttons send a command straight to the printer. A test label can be printed
 * to check the offsets.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { Button, Text } from "../../components";
import { Page } from "../../components/Page";
import { RadioButtons } from "../../components/RadioButtons";
import { Slider } from "../../components/Slider";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { LabelOrientation } from "../../peripherals/printers/PrinterFields";
import { sendAlignmentLabelJob } from "../../peripherals/state/printerCommands";
import { MediaType } from "../../peripherals/zebra/values";
import { ZPLBuilder } from "../../peripherals/zebra/ZPLBuilder";
import { ALIGNMENT_MAX_OFFSET, ALIGNMENT_MIN_OFFSET, getOffsetAfterFlip } from "../alignment";
import { Section } from "../components/Section";
import { ROUTES } from "../routes";
import { useChangePrinter } from "../useChangePrinter";
import { usePrinterCommand } from "../usePrinterCommand";

interface OptionProps {
  readonly label: string;
  /**
   * The saved value. While the slider is moving, a local one is shown instead of it.
   */
  readonly value: number;
  /**
   * The lowest and highest value of the slider.
   */
  readonly from: number;
  readonly to: number;
  /**
   * Called once when the slider is let go, not for the steps in between, so that one drag leads to
   * one save.
   */
  readonly onChange: (value: number) => void;
}

/** A slider whose value is saved when it is let go. */
const Option = ({ label, value, from, to, onChange }: OptionProps) => {
  // Null means that the slider is at rest or back at the saved value. Dragging from 20 to 25 shows
  // 25. The text uses a null check and not a truth check, so dragging to 0 shows 0 and not the
  // saved value.
  const [moving, setMoving] = useState<number | null>(null);
  // Ends the local value before passing the new one on. From then on the text follows the value
  // from the parent, so it shows the new number only once the parent passes it down.
  const letGo = (next: number) => {
    setMoving(null);
    onChange(next);
  };
  return (
    <View style={styles.option}>
      <Text style={styles.label}>{label}</Text>
      <Slider
        accessibilityLabel={label}
        value={value}
        minimumValue={from}
        maximumValue={to}
        onValueChange={(next) => setMoving(next === value ? null : next)}
        onSlidingComplete={letGo}
        style={styles.slider}
      />
      <Text style={styles.value}>{String(moving ?? value)}</Text>
    </View>
  );
};

/**
 * The command for another kind of labels. The printer then measures its labels anew. It is sent even if the printer has
 * an error, since wrong measures may be the cause.
 */
const getMediaCommand = (type: MediaType): string =>
  new ZPLBuilder().formatStart().media(type).unpause().calibrate().formatEnd().build();

/** Settings such as speed and darkness. Each change applies from the next label on. */
export const PrinterOptions = ({ printer }: { readonly printer: PrinterDevice }) => {
  // A printer without a configuration gets an empty one, so that the fields below can be read and
  // are simply undefined.
  const { id, serial, configuration = {} } = printer;
  // Each of these may be missing. The controls then show a fallback: 20 for darkness, 14 for speed
  // and 0 for both offsets. A fallback is only shown and is not saved until the user changes that
  // setting.
  const { labelOrientation, darkness, speed, labelHorizontalOffset, labelVerticalOffset } = configuration;
  const { save } = useChangePrinter();
  const { sendCommand } = usePrinterCommand();
  const dispatch = useDispatch();
  // Takes just the settings that change. The result of the save is not used here, since there is
  // nothing on this page that waits for it.
  const change = (settings: Parameters<typeof save>[1]) => void save(id, settings);
  // Forced, so the command goes out even when the printer reports an error. Nothing is saved,
  // which is why the page has two buttons instead of a choice with a selected value.
  const setMedia = (type: MediaType) =>
    sendCommand(serial ?? "", getMediaCommand(type), undefined, { force: true });
  // Turning the label round changes which way the vertical offset counts, so the new orientation
  // and the converted offset go into the same save. Saved alone, the orientation would leave an
  // offset meant for the other direction. A missing offset is converted as 0.
  return (
    <Page title={t("Print Options")} parent={`${ROUTES.PRINTERPAGE}/${id}`}>
      <Section title={t("Label Orientation")}>
        <RadioButtons
          accessibilityLabel={t("Label Orientation")}
          value={labelOrientation}
          data={[
            { value: LabelOrientation.Normal, label: t("Normal") },
            { value: LabelOrientation.Inverted, label: t("Inverted") },
          ]}
          onValueChange={(next) =>
            change({
              labelOrientation: next,
              labelVerticalOffset: getOffsetAfterFlip(labelVerticalOffset ?? 0, next as LabelOrientation),
            })
          }
        />
      </Section>
      <Section title={t("Media Type")}>
        <View style={styles.buttons}>
          <Button outlined onPress={() => setMedia(MediaType.MarkSensing)}>
            {t("Enable Black Mark")}
          </Button>
          <Button outlined onPress={() => setMedia(MediaType.WebSensing)}>
            {t("Enable Gapped")}
          </Button>
        </View>
      </Section>
      <Section title={t("Label Options")}>
        <Option
          label={t("Darkness")}
          value={darkness ?? 20}
          from={0}
          to={30}
          onChange={(next) => change({ darkness: next })}
        />
        <Option
          label={t("Speed")}
          value={speed ?? 14}
          from={1}
          to={14}
          onChange={(next) => change({ speed: next })}
        />
      </Section>
      <Section title={t("Label Offset")}>
        <Option
          label={t("Horizontal")}
          value={labelHorizontalOffset ?? 0}
          from={ALIGNMENT_MIN_OFFSET}
          to={ALIGNMENT_MAX_OFFSET}
          onChange={(next) => change({ labelHorizontalOffset: next })}
        />
        <Option
          label={t("Vertical")}
          value={labelVerticalOffset ?? 0}
          from={ALIGNMENT_MIN_OFFSET}
          to={ALIGNMENT_MAX_OFFSET}
          onChange={(next) => change({ labelVerticalOffset: next })}
        />
        <View style={styles.buttons}>
          <Button outlined onPress={() => dispatch(sendAlignmentLabelJob(printer))}>
            {t("Test Alignment")}
          </Button>
        </View>
      </Section>
    </Page>
  );
};

/**
 * The value has a fixed width and digits of equal width, so the slider beside it does not change
 * its length while the number goes from 9 to 10.
 */
const styles = StyleSheet.create({
  option: { flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 16 },
  label: { width: 96 },
  slider: { flex: 1 },
  value: { width: 40, textAlign: "right", fontVariant: ["tabular-nums"] },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: 16, paddingHorizontal: 16 },
});
