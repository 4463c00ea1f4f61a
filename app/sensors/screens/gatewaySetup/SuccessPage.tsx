/*
 * Ends the Bluetooth connection to the gateway, has open lists ask the server again, and confirms
 * the success. "Done" closes the dialog and goes up to the sensors' path.
 */
import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { Button, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { SyncSubscriptionRegistry } from "../../../graphql/client";
import { useHistory } from "../../../router";
import { SENSORS_PATH } from "../../paths";
import { disconnectHub } from "../../state/gatewaySetup";
import type { StepProps } from "./setup";

export const SuccessPage = ({ setup: { hub }, close }: StepProps) => {
  const dispatch = useDispatch();
  const history = useHistory();
  // This happens on arrival and not on "Done", so the connection ends and the lists are renewed
  // even if somebody closes the dialog in another way.
  useEffect(() => {
    dispatch(disconnectHub(hub));
    // Shows the new gateway in open lists.
    SyncSubscriptionRegistry.askServerAgain();
  }, [dispatch, hub]);
  const finish = () => {
    close();
    history.goUp(SENSORS_PATH);
  };
  return (
    <>
      <DialogBox.Content>
        <Text role="status">{t("Successfully configured gateway!")}</Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={finish}>
          {t("Done")}
        </Button>
      </DialogBox.Footer>
    </>
  );
};
