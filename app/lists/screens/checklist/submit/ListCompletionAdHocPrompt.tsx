/*
 * Asks after a completed list whether to create another one, and on a yes opens the template's
 * configuration page with the due and expiry times in the query string. Nothing is created here.
 */
import { Button, type PopupProps } from "../../../../components";
import { Modal } from "../../../../components/Modal";
import { t } from "../../../../core/translator";
import { LIST_TEMPLATE_CONFIGURATION } from "../../../../items/navigation/paths";
import type { History } from "../../../../router";
import { stringifyQuery } from "../../../../router/queryString";

interface Props extends PopupProps {
  readonly history: History;
  readonly listTemplate: {
    readonly id: string;
    readonly title?: string | null;
    /**
     * Each duration goes with the interval field after it, and both are passed on as they are: a 2
     * means nothing without its unit.
     */
    readonly onCompletionAdHocPromptDueDuration?: number | null;
    readonly onCompletionAdHocPromptDueDurationInterval?: string | null;
    readonly defaultAdHocExpirationDuration?: number | null;
    readonly defaultAdHocExpirationDurationInterval?: string | null;
  };
}

/** Offers another list of the same template. */
export const ListCompletionAdHocPrompt = ({ history, listTemplate, open, cancel, complete }: Props) => {
  // Ends with complete, whereas every other way out calls cancel, so the caller can tell a yes
  // from a no.
  const create = () => {
    const query = stringifyQuery({
      dueTime: listTemplate.onCompletionAdHocPromptDueDuration,
      dueTimeInterval: listTemplate.onCompletionAdHocPromptDueDurationInterval,
      expireTime: listTemplate.defaultAdHocExpirationDuration,
      expireTimeInterval: listTemplate.defaultAdHocExpirationDurationInterval,
    });
    // The query only suggests times to the next page. The template's id is part of the path.
    history.push(`${LIST_TEMPLATE_CONFIGURATION}/${listTemplate.id}?${query}`);
    complete();
  };
  return (
    <Modal visible={open} onDismiss={cancel}>
      <Modal.Header title={t("Follow-up list")} onClosePress={cancel} />
      <Modal.TextContent
        text={t('You completed "%{listTitle}". Would you like to create another one?', {
          listTitle: listTemplate.title ?? "",
        })}
      />
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("No, thanks").toUpperCase()}
        </Button>
        <Button onPress={create}>{t("Yes, create list").toUpperCase()}</Button>
      </Modal.Footer>
    </Modal>
  );
};
