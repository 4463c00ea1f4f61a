import { graphql } from "react-relay";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import { PersonAvatar } from "../../people/PersonAvatar";
import type { OwnAvatarQuery } from "./__generated__/OwnAvatarQuery.graphql";
import { useAuth } from "./AuthProvider";

/** Of one person alone: on a device of one's own this is asked while the application starts. */
const pictureQuery = graphql`
  query OwnAvatarQuery($id: ID!) {
    person(id: $id) {
      id
      firstName
      lastName
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
    }
  }
`;

/** Whoever is signed in. They may have a new picture since they came. */
export const OwnAvatar = ({ size }: { readonly size: number }) => {
  const { authedPerson } = useAuth();
  const { data } = useLiveQuery<OwnAvatarQuery>(pictureQuery, { id: authedPerson.id ?? "" });
  return <PersonAvatar person={data?.person ?? authedPerson} size={size} />;
};
