import { Button, type PopupProps, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";

interface Props extends Omit<PopupProps, "complete"> {
  /** What somebody wanted to do with the shift, such as "trade it". */
  readonly action: string;
  readonly locationName: string;
}

/** Says that requests for a shift have to be made at the shift's location. */
export const ChangeLocationDialog = ({ action, locationName, cancel }: Props) => (
  <DialogBox title={t("Shift is in another location.")} close={cancel}>
    <DialogBox.Content>
      <Text>
        {t("This shift is in %{locationName}. You will need to change locations in order to %{action}.", {
          locationName,
          action,
        })}
      </Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        {t("Ok, got it.")}
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);
