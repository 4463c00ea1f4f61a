import { useSelector } from "react-redux";
import { Button, type PopupProps, Text } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { t } from "../../../core/translator";
import { selectIsPersonalOrEmployeeDevice } from "../../../state/auth/deviceAuth";
import { selectStoredLocations } from "../../../state/auth/storedLocations";
import type { FormattedShift } from "../../model/records";
import { isShiftForThisLocation } from "../../model/shiftRequests";

interface Props extends Omit<PopupProps, "complete"> {
  /** What somebody wanted to do with the shift, such as "trade it". */
  readonly action: string;
  readonly shift: FormattedShift;
}

/** Says that requests for a shift have to be made at the shift's location. */
export const ChangeLocationDialog = ({ action, shift, cancel }: Props) => {
  const storedLocations = useSelector(selectStoredLocations);
  const isStored = storedLocations.some(({ locationId }) => isShiftForThisLocation(shift, locationId));
  // Nobody can add a location to their own device.
  const canChange = !useSelector(selectIsPersonalOrEmployeeDevice) || isStored;
  const values = { locationName: shift.location?.name ?? "", action };
  return (
    <DialogBox title={t("Shift is in another location.")} close={cancel}>
      <DialogBox.Content>
        <Text>
          {canChange
            ? t(
                "This shift is in %{locationName}. You will need to change locations in order to %{action}.",
                values,
              )
            : t("This shift is in %{locationName}. Log in on a device there in order to %{action}.", values)}
        </Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("Ok, got it.")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
