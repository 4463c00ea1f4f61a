import { useState } from "react";
import { Button, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { t } from "../../core/translator";
import { crashApp } from "../store/uncaughtError";

/** Says that a part of the application has stopped working. However it is closed, the application restarts. */
export const UncaughtErrorAlert = ({ error, cancel }: PopupProps & { readonly error: Error }) => {
  useIsForAll();
  const [showsDetails, setShowsDetails] = useState(false);
  const end = () => {
    cancel();
    crashApp();
  };
  return (
    <DialogBox title={showsDetails ? t("Error details") : t("Error")}>
      <DialogBox.Content>
        <Text>{showsDetails ? error.message : t("Sorry! An error has occurred.")}</Text>
      </DialogBox.Content>
      <DialogBox.Footer>
        {!showsDetails && (
          <Button asLink onPress={() => setShowsDetails(true)}>
            {t("See details")}
          </Button>
        )}
        <Button onPress={end}>{t("OK")}</Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
