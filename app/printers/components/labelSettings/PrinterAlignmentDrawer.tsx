/*
 * Lets a person shift the print on a label step by step and gives the chosen offsets back to
 * whoever opened the drawer. One state value holds both offsets: each stepper replaces one of
 * them, and the preview is drawn from the same value, so it follows every tap. Nothing is stored
 * here. Saving only sets a flag and asks for the close, and the drawer's close handler then reads
 * the flag to complete with the offsets or to cancel.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  IconButton,
  type IconName,
  type PopupProps,
  Text,
  useDynamicStyleSheet,
} from "../../../components";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Drawer } from "../../../components/Drawer";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { useUnsaved } from "../../../components/useUnsaved";
import { isDeepEqual } from "../../../core/records/isDeepEqual";
import { t } from "../../../core/translator";
import { type Alignment, ALIGNMENT_MAX_OFFSET, ALIGNMENT_MIN_OFFSET } from "../../alignment";

interface StepperProps {
  readonly title: string;
  readonly value: number;
  /**
   * The label is not drawn beside the icon; it names the button for screen readers.
   */
  readonly less: readonly [icon: IconName, label: string];
  readonly more: readonly [icon: IconName, label: string];
  /**
   * Gets the new offset, not the difference.
   */
  readonly onChange: (value: number) => void;
}

/** Two buttons that move the print by one step, within the printer's limits. */
const Stepper = ({ title, value, less, more, onChange }: StepperProps) => {
  // Holds no value of its own. At a limit only the button that leads further out is disabled, so a
  // value that starts beyond a limit can still be brought back.
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="group" aria-label={title} style={styles.stepper}>
      <IconButton
        iconName={less[0]}
        accessibilityLabel={less[1]}
        disabled={value <= ALIGNMENT_MIN_OFFSET}
        onPress={() => onChange(value - 1)}
      />
      <Text variant="h6" aria-live="polite" style={styles.value}>
        {String(value)}
      </Text>
      <IconButton
        iconName={more[0]}
        accessibilityLabel={more[1]}
        disabled={value >= ALIGNMENT_MAX_OFFSET}
        onPress={() => onChange(value + 1)}
      />
    </View>
  );
};

/** Draws a label with the frame into which the printer prints. */
const PrinterAlignmentViewer = ({ horizontalOffset, verticalOffset }: Alignment) => {
  const styles = useDynamicStyleSheet(sheet);
  // One step is drawn as 4 pixels. The vertical sign is turned because a screen counts downwards
  // while a higher offset moves the print up: horizontal 3 and vertical 2 give 12 and -8.
  const transform = [{ translateX: 4 * horizontalOffset }, { translateY: -4 * verticalOffset }];
  return (
    <View aria-hidden style={styles.viewer}>
      <View style={styles.label}>
        <View style={[styles.frame, { transform }]}>
          <Text variant="subtitle1" style={styles.value}>
            {t("Example")}
          </Text>
        </View>
      </View>
    </View>
  );
};

/** Takes and gives the alignment as people see it on the label. */
interface Props extends PopupProps<Alignment> {
  readonly alignment: Alignment;
}

/** Moves the print on the label. */
export const PrinterAlignmentDrawer = ({ alignment, open, requestClose, cancel, complete }: Props) => {
  const [chosen, setChosen] = useState(alignment);
  // Compared by content, as each tap makes a new object. One step up and one down again leaves
  // nothing unsaved.
  useUnsaved(!isDeepEqual(chosen, alignment));
  useIsForAll();
  // Every way of closing ends in the same `onClose`, so this flag is what tells a save from a
  // dismissal.
  const [isSaved, setIsSaved] = useState(false);
  const save = () => {
    setIsSaved(true);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (isSaved ? complete(chosen) : cancel())}>
      <Drawer.Header title={t("Alignment")} onClose={requestClose} />
      <Drawer.Content style={CENTRED}>
        <Text>{t("Move the frame as the print should move on the label.")}</Text>
        <PrinterAlignmentViewer {...chosen} />
        <Stepper
          title={t("Vertical")}
          value={chosen.verticalOffset}
          less={["arrow-down", t("Down")]}
          more={["arrow-up", t("Up")]}
          onChange={(verticalOffset) => setChosen({ ...chosen, verticalOffset })}
        />
        <Stepper
          title={t("Horizontal")}
          value={chosen.horizontalOffset}
          less={["arrow-left", t("Left")]}
          more={["arrow-right", t("Right")]}
          onChange={(horizontalOffset) => setChosen({ ...chosen, horizontalOffset })}
        />
      </Drawer.Content>
      <BottomActionButton buttonText={t("Save")} onPress={save} />
    </Drawer>
  );
};

/**
 * `as const` keeps the literal type that a style needs; a plain `string` would not fit
 * `alignItems`.
 */
const CENTRED = { alignItems: "center" } as const;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    stepper: {
      width: 160,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      borderWidth: 1,
      borderRadius: 24,
      borderColor: colors.border,
    },
    value: { color: colors.primary },
    viewer: { padding: 48 },
    label: { width: 200, height: 120, borderRadius: 8, backgroundColor: colors.gray200 },
    frame: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 2,
      borderStyle: "dashed",
      borderColor: colors.primary,
    },
  });
