import { confirm } from "../../components/confirm";
import { t } from "../../core/translator";

/** Asks before a list with open items is submitted. */
export const confirmSubmission = (): Promise<boolean> =>
  confirm({
    title: t("Confirm list submission"),
    text: t("Are you sure you want to submit the list?  Unfinished items will be marked as incomplete."),
    cancelText: t("No, cancel"),
    confirmText: t("Yes, submit"),
  });

/** Asks before a complete form is submitted. */
export const confirmFormSubmission = (): Promise<boolean> =>
  confirm({
    title: t("Submit List"),
    text: `${t("Are you sure you would like to submit?")}\n${t("This form will no longer be editable.")}`,
    confirmText: t("Submit"),
    isHarmless: true,
  });

/** Asks before the choice of a person begins, or ceases, to hold for later lists too. */
export const confirmAssignmentMode = (isPermanent: boolean): Promise<boolean> => {
  const [state, effect] = isPermanent
    ? [
        t("Switching to PERMANENT assignment state."),
        t("Assignments you make now will apply to all non-scheduled lists where this item is used."),
      ]
    : [
        t("Switching to TEMPORARY assignment state."),
        t("Assignments you make now will only apply to this instance of the list"),
      ];
  return confirm({
    title: t("Switch Assignment Mode"),
    text: `${state}\n${effect}`,
    confirmText: t("Yes"),
    isHarmless: true,
  });
};

/** Asks after a submission whether to make the next list, for templates that suggest one. */
export const confirmFollowUp = (listTitle: string): Promise<boolean> =>
  confirm({
    title: t("Follow-up list"),
    text: t('You completed "%{listTitle}". Would you like to create another one?', { listTitle }),
    cancelText: t("No, thanks").toUpperCase(),
    confirmText: t("Yes, create list").toUpperCase(),
    isHarmless: true,
  });

const confirmDeletion = (text: string, isFirm = false): Promise<boolean> =>
  confirm({
    title: t("Confirm deletion"),
    text,
    cancelText: t("No, cancel"),
    confirmText: t("Yes, delete"),
    isFirm,
  });

export const confirmListDeletion = (listTitle: string): Promise<boolean> =>
  confirmDeletion(
    t(
      "Are you sure you want to delete %{listTitle}? Once deleted, there will be no record of this list or the values that have been entered on it.",
      { listTitle },
    ),
  );

export const confirmProcessDeletion = (): Promise<boolean> =>
  confirmDeletion(t("Are you sure you want to delete? It will be recorded as a deleted log."), true);
