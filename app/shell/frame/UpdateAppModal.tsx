import { useState } from "react";
import { Button, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { getNewVersion } from "../../core/application/openAppStore";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { mayLoseAll } from "../../router";

/** Says that the server no longer supports this version. */
export const UpdateAppModal = ({ cancel }: PopupProps) => {
  useIsForAll();
  const [state, setState] = useState<"asking" | "updating" | "failed">("asking");
  const update = async () => {
    if (!(await mayLoseAll())) return;
    setState("updating");
    try {
      setState((await getNewVersion()) === "done" ? "asking" : "failed");
    } catch (error) {
      onError("UPDATE_NOT_INSTALLED", error);
      setState("failed");
    }
  };
  return (
    <DialogBox title={t("Operation could not be completed")}>
      <DialogBox.Content>
        <Text>{t("Please update your app version.")}</Text>
        {state === "failed" && (
          <Text role="alert">{t("The update cannot be had yet. Try again later.")}</Text>
        )}
      </DialogBox.Content>
      <DialogBox.Footer>
        <Button asLink onPress={cancel}>
          {t("I'll update later")}
        </Button>
        <Button loading={state === "updating"} disabled={state === "updating"} onPress={() => void update()}>
          {t("Update App")}
        </Button>
      </DialogBox.Footer>
    </DialogBox>
  );
};
