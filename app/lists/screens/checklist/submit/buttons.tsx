import { StyleSheet, View } from "react-native";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { Button, Touchable, usePromisePortal } from "../../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../../components/theme";
import { FlowMetrics, logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { parseVariables } from "../../../../listEngine/items/correctiveActionVariables";
import { SubmitConfirmationModal } from "./SubmitConfirmationModal";

interface Counted {
  readonly count: number;
}

interface Props {
  readonly listInstance: {
    readonly id: string;
    readonly ruleAction?: { readonly variables?: string | null } | null;
  };
  readonly itemCounts: Readonly<Record<"blocked" | "incomplete" | "pending" | "unswept", Counted>>;
  readonly disabled: boolean;
  readonly loading?: boolean;
  readonly onPress: () => void;
  /** While the list can't be submitted. */
  readonly onPressTooEarly: () => void;
}

type EndTest = (end: Readonly<Record<string, unknown>>) => boolean;

export const isSameFlow =
  (listInstanceId: string): EndTest =>
  ({ endId }) =>
    endId === listInstanceId;

export const checkHasFewerUnswept =
  (count: number): EndTest =>
  ({ unsweptCount }) =>
    typeof unsweptCount === "number" && unsweptCount < count;

/** The rule that raised a corrective-action list says whether another one follows it. */
const isRepeating = ({ ruleAction }: Props["listInstance"]): boolean => {
  const { repeatType } = parseVariables(ruleAction?.variables);
  return Boolean(repeatType) && repeatType !== "NONE";
};

const getCompletingLabel = (listInstance: Props["listInstance"]): string =>
  isRepeating(listInstance) ? t("Submit & Repeat") : t("Submit");

/** Submits what is done. Once nothing is open any more, the list is over with it. */
export const ChecklistSubmitButton = ({ listInstance, itemCounts, disabled, onPress, ...rest }: Props) => {
  const { ifAuthedPersonDo } = useAuth();
  const { blocked, incomplete, unswept } = itemCounts;
  const submit = () => {
    FlowMetrics.begin("sweep_items", checkHasFewerUnswept(unswept.count), logLists);
    onPress();
  };
  return (
    <FloatingButton
      {...rest}
      disabled={disabled || unswept.count <= blocked.count}
      label={incomplete.count + blocked.count === 0 ? getCompletingLabel(listInstance) : t("Submit Items")}
      onPress={() => ifAuthedPersonDo(submit)}
    />
  );
};

/** Submits a list as a whole, when nothing required is open. */
export const FormSubmitButton = ({ listInstance, itemCounts, disabled, onPress, ...rest }: Props) => {
  const { ifAuthedPersonDo } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const confirm = async () => {
    if ((await showPortalAsync(SubmitConfirmationModal)).cancelled) return;
    FlowMetrics.begin("list_submit", isSameFlow(listInstance.id), logLists);
    onPress();
  };
  return (
    <FloatingButton
      {...rest}
      disabled={disabled || itemCounts.pending.count > 0 || itemCounts.blocked.count > 0}
      label={getCompletingLabel(listInstance)}
      onPress={() => ifAuthedPersonDo(confirm)}
    />
  );
};

interface FloatingProps extends Pick<Props, "disabled" | "loading" | "onPress" | "onPressTooEarly"> {
  readonly label: string;
}

const HEIGHT = 48;
const BOTTOM = 6;
/** What a list leaves free at its end, so that its last item can be reached. */
export const SUBMIT_BUTTON_SPACE = HEIGHT + 2 * BOTTOM;

const FloatingButton = ({ label, disabled, loading, onPress, onPressTooEarly }: FloatingProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.place}>
      <Button
        type={disabled && !loading ? "gray" : "green"}
        loading={loading}
        disabled={disabled}
        onPress={onPress}
        style={styles.pill}
      >
        {label}
      </Button>
      {disabled && !loading && (
        <Touchable
          aria-label={t("Show what is missing")}
          onPress={onPressTooEarly}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // Items pass below it, also while the button is faded.
    place: {
      position: "absolute",
      right: 16,
      bottom: BOTTOM,
      borderRadius: HEIGHT / 2,
      backgroundColor: colors.surface,
      boxShadow: "0 2px 8px #00000040",
    },
    pill: { height: HEIGHT, minWidth: 128, paddingHorizontal: 24, borderRadius: HEIGHT / 2 },
  });
