import { StyleSheet, View } from "react-native";
import { Button, type ButtonType, Text, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import type { ClockAction } from "../rules/types";

interface Look {
  readonly text: () => string;
  readonly forgotText: () => string;
  readonly type: ButtonType;
}

const LOOKS: Readonly<Record<ClockAction, Look>> = {
  CLOCK_IN: { text: () => t("Clock in"), forgotText: () => t("Forgot to clock in"), type: "green" },
  CLOCK_OUT: { text: () => t("Clock out"), forgotText: () => t("Forgot to clock out"), type: "red" },
  BREAK_IN: { text: () => t("Start break"), forgotText: () => t("Forgot to start a break"), type: "blue" },
  BREAK_OUT: { text: () => t("End break"), forgotText: () => t("Forgot to end the break"), type: "blue" },
};

export interface Recording {
  readonly action: ClockAction;
  /** The person has forgotten this action. The photo is taken first, and then they enter the time. */
  readonly isForgotten: boolean;
}

interface Props {
  readonly actions: readonly ClockAction[];
  /** What the person may have forgotten, the most likely one first. */
  readonly forgottenActions: readonly ClockAction[];
  /** Most likely the person has forgotten the first of them. Then that is the button, and what they can do now are links. */
  readonly isLikelyForgotten: boolean;
  /** The PIN is still missing, or the company refuses the punch. */
  readonly isDisabled: boolean;
  readonly blockReason: string | null;
  /** The action that was pressed and is not stored yet. */
  readonly recording: Recording | null;
  /** How many announcements the person has to read before the clock-in. */
  readonly announcementCount: number;
  readonly onPress: (action: ClockAction) => void;
  /** Missing unless the company lets people enter a time themselves. */
  readonly onForgot?: (action: ClockAction) => void;
}

const TO_READ = {
  one: "First there is %{count} announcement to read.",
  other: "First there are %{count} announcements to read.",
};

export const ClockActionGroup = ({
  actions,
  forgottenActions,
  isLikelyForgotten,
  isDisabled,
  blockReason,
  recording,
  announcementCount,
  onPress,
  onForgot,
}: Props) => {
  const { colors } = useAppTheme();
  const present = actions.map((action): Recording => ({ action, isForgotten: false }));
  const forgotten = (onForgot ? forgottenActions : []).map((action): Recording => ({
    action,
    isForgotten: true,
  }));
  const first = isLikelyForgotten && onForgot ? forgotten.slice(0, 1) : present;
  const others = [...present, ...forgotten].filter((one) => !first.includes(one));
  const drawButton = ({ action, isForgotten }: Recording, isFirst: boolean) => {
    const { text, forgotText, type } = LOOKS[action];
    return (
      <Button
        key={`${action} ${isForgotten}`}
        size={isFirst ? "large" : "medium"}
        asLink={!isFirst}
        type={isFirst ? type : "gray"}
        disabled={isDisabled || recording !== null}
        loading={recording?.action === action && recording.isForgotten === isForgotten}
        onPress={() => (isForgotten ? onForgot?.(action) : onPress(action))}
      >
        {isForgotten ? forgotText() : text()}
      </Button>
    );
  };
  return (
    <View style={styles.group}>
      {blockReason !== null && (
        <Text variant="subtitle1" style={[styles.text, { color: colors.error }]}>
          {blockReason}
        </Text>
      )}
      {first.map((one) => drawButton(one, true))}
      {announcementCount > 0 && actions.includes("CLOCK_IN") && (
        <Text variant="body2" style={styles.text}>
          {t(TO_READ, { count: announcementCount })}
        </Text>
      )}
      {others.map((one) => drawButton(one, false))}
    </View>
  );
};

const styles = StyleSheet.create({
  group: { alignSelf: "stretch", gap: 8 },
  text: { textAlign: "center" },
});
