import { useEffect } from "react";
import { useAuth } from "../../auth/components/AuthProvider";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { HOME_ROOT } from "../../router/paths";
import { Timecard } from "./Timecard";

/** The timecard of the signed-in person. When they sign out, it leads back to the people. */
const TimecardPage = () => {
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

export default TimecardPage;
