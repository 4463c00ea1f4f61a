import { useEffectEvent, useLayoutEffect } from "react";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { getModuleOriginPath } from "../../items/navigation/paths";
import { useHistory } from "../../router";

/** In place of a screen that is still to come: says so, and leaves people where they were. */
export const NotAvailableYet = () => {
  const history = useHistory();
  const leave = useEffectEvent(() => {
    SnackbarManager.show(t("Not available yet."));
    const { key, pathname } = history.location;
    history.goBack();
    // The application was opened here.
    if (history.location.key === key) history.replace(`/${getModuleOriginPath(pathname).split("/")[1]}/main`);
  });
  // Before anything is drawn.
  useLayoutEffect(() => leave(), []);
  return null;
};
