import { StyleSheet, View } from "react-native";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { Button, Touchable } from "../../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../../components/theme";
import { FlowMetrics, logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { parseVariables } from "../../../../listEngine/items/correctiveActionVariables";
import { confirmFormSubmission } from "../../../components/confirmations";

/** A button that can submit stays in view below the rows. One that can't yet is the last row, out of the way. */
export type SubmitPlace = "below" | "end";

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
  readonly place: SubmitPlace;
  readonly onPress: () => void;
  /** Called when the list can't be submitted yet. */
  readonly onPressTooEarly: () => void;
}

type EndTest = (end: Readonly<Record<string, unknown>>) => boolean;

const isSameFlow =
  (listInstanceId: string): EndTest =>
  ({ endId }) =>
    endId === listInstanceId;

const checkHasFewerUnswept =
  (count: number): EndTest =>
  ({ unsweptCount }) =>
    typeof unsweptCount === "number" && unsweptCount < count;

/** The rule of a corrective action says whether another one follows. */
const isRepeating = ({ ruleAction }: Props["listInstance"]): boolean => {
  const { repeatType } = parseVariables(ruleAction?.variables);
  return Boolean(repeatType) && repeatType !== "NONE";
};

const getCompletingLabel = (listInstance: Props["listInstance"]): string =>
  isRepeating(listInstance) ? t("Submit & Repeat") : t("Submit");

/** Submits the finished items. When none is open any more, this completes the list. */
export const ChecklistSubmitButton = ({ listInstance, itemCounts, disabled, onPress, ...rest }: Props) => {
  const { ifAuthedPersonDo } = useAuth();
  const { blocked, incomplete, unswept } = itemCounts;
  // Two tablets may have submitted one half each. Then nothing is left but to complete the list.
  const isMissing = incomplete.count + blocked.count > 0;
  const submit = () => {
    FlowMetrics.begin("sweep_items", checkHasFewerUnswept(unswept.count), logLists);
    onPress();
  };
  return (
    <FloatingButton
      {...rest}
      disabled={disabled || (isMissing && unswept.count <= blocked.count)}
      label={isMissing ? t("Submit Items") : getCompletingLabel(listInstance)}
      onPress={() => ifAuthedPersonDo(submit)}
    />
  );
};

interface FormProps extends Props {
  /** Saves what is still in a field. Asking about a form that then can't be submitted would be in vain. */
  readonly saveAnswers: () => Promise<boolean>;
  /** A process submits itself with its last answer, also with one that was still in a field. */
  readonly checkIsSubmitted: () => boolean;
}

/** Submits a form as a whole, when no required item is open. */
export const FormSubmitButton = ({
  listInstance,
  itemCounts,
  disabled,
  saveAnswers,
  checkIsSubmitted,
  onPress,
  ...rest
}: FormProps) => {
  const { ifAuthedPersonDo } = useAuth();
  const submit = async () => {
    if (!(await saveAnswers())) return;
    if (!checkIsSubmitted() && !(await confirmFormSubmission())) return;
    FlowMetrics.begin("list_submit", isSameFlow(listInstance.id), logLists);
    onPress();
  };
  return (
    <FloatingButton
      {...rest}
      disabled={disabled || itemCounts.pending.count > 0 || itemCounts.blocked.count > 0}
      label={getCompletingLabel(listInstance)}
      onPress={() => ifAuthedPersonDo(submit)}
    />
  );
};

interface FloatingProps extends Pick<
  Props,
  "disabled" | "loading" | "place" | "onPress" | "onPressTooEarly"
> {
  readonly label: string;
}

const HEIGHT = 48;

const FloatingButton = ({ label, disabled, loading, place, onPress, onPressTooEarly }: FloatingProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const isTooEarly = disabled && !loading;
  if (isTooEarly !== (place === "end")) return null;
  return (
    <View style={styles.place}>
      <Button
        type={isTooEarly ? "gray" : "green"}
        loading={loading}
        disabled={disabled}
        onPress={onPress}
        style={styles.pill}
      >
        {label}
      </Button>
      {isTooEarly && (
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
    place: {
      alignSelf: "flex-end",
      marginHorizontal: 16,
      marginVertical: 6,
      borderRadius: HEIGHT / 2,
      backgroundColor: colors.surface,
      boxShadow: "0 2px 8px #00000040",
    },
    pill: { height: HEIGHT, minWidth: 128, paddingHorizontal: 24, borderRadius: HEIGHT / 2 },
  });
