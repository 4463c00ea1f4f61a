import { Button, type PopupProps, Text } from "../../../../components";
import { DialogBox } from "../../../../components/DialogBox";
import { t } from "../../../../core/translator";

export const SubmitConfirmationModal = ({ cancel, complete }: PopupProps) => (
  <DialogBox close={cancel} title={t("Submit List")}>
    <DialogBox.Content>
      <Text variant="subtitle1" style={LINE}>
        {t("Are you sure you would like to submit?")}
      </Text>
      <Text variant="subtitle1" style={LINE}>
        {t("This form will no longer be editable.")}
      </Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("Cancel")}
      </Button>
      <Button onPress={() => complete()}>{t("Submit")}</Button>
    </DialogBox.Footer>
  </DialogBox>
);

const LINE = { textAlign: "center" } as const;
