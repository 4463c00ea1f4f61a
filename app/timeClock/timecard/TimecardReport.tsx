import { useEffect } from "react";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { HOME_ROOT } from "../../router/paths";
import { Timecard } from "./Timecard";

/** A pop-up for whoever is signed in, and closed when they sign out. */
export const TimecardReport = ({ open, requestClose, cancel }: PopupProps) => (
  <Drawer visible={open} onClose={cancel} width={480}>
    <Drawer.Header title={t("My timecard")} onClose={requestClose} />
    <Timecard />
  </Drawer>
);

/** The same as a page. Without anybody signed in it leads back to the people. */
export const TimecardPage = () => {
  const history = useHistory();
  const { isAuthed } = useAuth();
  useEffect(() => {
    if (!isAuthed) history.replace(HOME_ROOT);
  }, [history, isAuthed]);
  return (
    isAuthed && (
      <Page title={t("My timecard")} parent={HOME_ROOT} scrolls={false}>
        <Timecard />
      </Page>
    )
  );
};
