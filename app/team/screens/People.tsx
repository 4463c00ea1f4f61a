/*
 * Frames the list of people as a page that does not scroll itself. `OwnArea` gets both the frame
 * and the login notice that stands in for the list until somebody signs in.
 */
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OwnArea } from "../../auth/components/OwnArea";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { PersonList } from "./roster/PersonList";

/** The people of the location, for whoever is signed in. */
const People = () => (
  <OwnArea
    title={t("People")}
    frame={(content) => (
      <Page title={t("People")} scrolls={false}>
        {content}
      </Page>
    )}
    locked={<LoginFirst icon="account-group" header={t("Log in to see the people of this location.")} />}
  >
    <PersonList />
  </OwnArea>
);

export default People;
