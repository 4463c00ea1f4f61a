import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { graphql, useFragment } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, Text, usePromisePortal } from "../../../components";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { logLists } from "../../../core/logging";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import { useMutation } from "../../../graphql/client";
import { useHistory } from "../../../shell/router";
import { saveAllKept } from "../../saving/unsavedAnswers";
import { closeList } from "../../routes";
import type {
  SubmitBar_listInstance$data,
  SubmitBar_listInstance$key,
} from "./__generated__/SubmitBar_listInstance.graphql";
import type { SubmitBarMutation } from "./__generated__/SubmitBarMutation.graphql";
import { SubmitConfirmationModal } from "./SubmitConfirmationModal";

const fragment = graphql`
  fragment SubmitBar_listInstance on ListInstance {
    id
    shouldHideComplete
    ruleAction {
      variables
    }
    listInstanceItemCounts {
      blockedCount
      incompleteCount
      pendingCount
      unsweptCount
    }
  }
`;

const mutation = graphql`
  mutation SubmitBarMutation($input: SubmitListItemsInput!) {
    submitListItems(input: $input) {
      listInstance {
        id
        completionTimestamp
        unsweptCount
        incompleteCount
        shouldHideComplete
        itemResults {
          id
          isSwept
          completionTimestamp
        }
      }
      listInstanceItemCounts {
        id
        blockedCount
        incompleteCount
        pendingCount
        unsweptCount
      }
    }
  }
`;

/**
 * A checklist submits what is done, as often as wanted, and is over with its last item. A form is submitted once, when
 * nothing required is open.
 */
export const SubmitBar = ({ listInstance }: { readonly listInstance: SubmitBar_listInstance$key }) => {
  const list = useFragment(fragment, listInstance);
  const history = useHistory();
  const styles = useDynamicStyleSheet(sheet);
  const dispatch = useDispatch();
  const mutations = useMutation();
  const { showPortalAsync } = usePromisePortal();
  const { ensureLoginAsync } = useAuth();
  const [isSubmitting, setIsSubmitting] = useState(false);

  const { blocked, incomplete, pending, unswept } = getCounts(list.listInstanceItemCounts);
  const isForm = !list.shouldHideComplete;
  const canSubmit = isForm ? pending + blocked === 0 : unswept > blocked;
  const left = (isForm ? pending : incomplete) + blocked;
  const completes = isForm || incomplete + blocked === 0;
  const label = !completes
    ? t("Submit Items")
    : isRepeating(list.ruleAction?.variables)
      ? t("Submit & Repeat")
      : t("Submit");

  const submit = async () => {
    saveAllKept();
    if (!(await ensureLoginAsync())) return;
    if (isForm && (await showPortalAsync(SubmitConfirmationModal)).cancelled) return;
    setIsSubmitting(true);
    try {
      const { response, error } = await mutations.commitMutationAsync<SubmitBarMutation>({
        mutation,
        variables: { listInstanceId: list.id },
      });
      if (error) throw error;
      if (response.submitListItems?.listInstance?.completionTimestamp) {
        dispatch(
          addToast({ content: t("List submitted"), timeOut: 2000, hideDismiss: true, textAlign: "center" }),
        );
        closeList(history);
      }
    } catch (error) {
      logLists.error("LIST_NOT_SUBMITTED", error);
      dispatch(
        addToast({
          toastId: "LIST_NOT_SUBMITTED",
          content: t("The list was not submitted. Please try again."),
        }),
      );
    }
    setIsSubmitting(false);
  };

  return (
    <View style={styles.bar}>
      <Text variant="subtitle2" role="status" style={[styles.status, left === 0 && styles.done]}>
        {left === 0
          ? t("All done")
          : t({ one: "%{count} item to go", other: "%{count} items to go" }, { count: left })}
      </Text>
      <Button
        type={canSubmit ? "green" : "gray"}
        size="large"
        loading={isSubmitting}
        disabled={!canSubmit || isSubmitting}
        onPress={submit}
        style={styles.button}
      >
        {label}
      </Button>
    </View>
  );
};

type Counts = NonNullable<SubmitBar_listInstance$data["listInstanceItemCounts"]>;

const getCounts = (counts: Counts | null | undefined) => ({
  blocked: counts?.blockedCount ?? 0,
  incomplete: counts?.incompleteCount ?? 0,
  pending: counts?.pendingCount ?? 0,
  unswept: counts?.unsweptCount ?? 0,
});

/** The rule that raised a corrective-action list says whether another one follows it. */
const isRepeating = (variables: string | null | undefined): boolean => {
  const { repeatType = "NONE" }: { readonly repeatType?: string } = JSON.parse(variables || "{}");
  return repeatType !== "NONE";
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderTopWidth: 1,
      borderTopColor: colors.divider,
      backgroundColor: colors.surface,
    },
    status: { flex: 1, color: colors.textMuted },
    done: { color: colors.green700 },
    button: { minWidth: 160 },
  });
