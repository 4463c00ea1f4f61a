import { useMemo } from "react";
import { Button, type PopupProps, Text, usePromisePortal } from "../../components";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";
import { ERRORS } from "../../listEngine/constants";

interface Failure {
  readonly errors?: readonly { readonly message?: string }[];
  /** Where the operation gave no data at all. */
  readonly source?: Failure;
}

/** The first thing that the answer complained about. */
const getErrorInfo = (error: unknown): { readonly message?: string } => {
  const { errors, source } = (error ?? {}) as Failure;
  return (errors ?? source?.errors)?.[0] ?? {};
};

/** Explain a list that could not be made because a template has no items. False for other errors: they are the caller's. */
export const useListValidation = () => {
  const { showPortalAsync } = usePromisePortal();
  return useMemo(() => {
    const explain = async (error: unknown, text: string): Promise<boolean> => {
      if (getErrorInfo(error).message !== ERRORS.MISSING_ITEM_TEMPLATES) return false;
      await showPortalAsync(MissingTemplatesModal, { text });
      return true;
    };
    return {
      errorOnCreatingListInstance: (error: unknown) =>
        explain(error, t("A list cannot be created at this time.")),
      errorOnCorrectiveAction: (error: unknown) =>
        explain(error, t("A corrective action list cannot be created at this time.")),
    };
  }, [showPortalAsync]);
};

interface Props extends PopupProps {
  readonly text: string;
}

const MissingTemplatesModal = ({ text, open, cancel }: Props) => (
  <Modal visible={open} dismissable={false}>
    <Modal.Header title={t("Template Error")} />
    <Modal.Content>
      <Text>{text}</Text>
      <Text variant="body2">{t("Contact your Kevra admin for assistance.")}</Text>
    </Modal.Content>
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("OK, got it")}
      </Button>
    </Modal.Footer>
  </Modal>
);
