import { FlatList } from "react-native";
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { Divider, ListItem } from "../../components";
import { Page } from "../../components/Page";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import type { PeopleQuery } from "./__generated__/PeopleQuery.graphql";

const peopleQuery = graphql`
  query PeopleQuery($mode: ModeInput!) {
    people(mode: $mode) {
      id
      firstName
      lastName
    }
  }
`;

/** The people of the location, for whoever is signed in. */
const People = () => {
  const { isAuthed } = useAuth();
  return (
    <Page title={t("People")} scrolls={false}>
      {isAuthed ? (
        <Roster />
      ) : (
        <LoginFirst icon="account-group" header={t("Log in to see the people of this location")} />
      )}
    </Page>
  );
};

const Roster = () => {
  const query = useLiveQuery<PeopleQuery>(peopleQuery, {});
  return (
    <QueryState query={query} data={query.data?.people} empty={t("No People Added")}>
      {(people) => (
        <FlatList
          data={people}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => <ListItem title={getFullName(item)} />}
          ItemSeparatorComponent={Divider}
        />
      )}
    </QueryState>
  );
};

export default People;
