import { Divider, type PopupProps, useDimensions } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { useLiveQuery } from "../../graphql/client";
import type { Person } from "../../state/auth/person";
import type { ProfileContentQuery } from "./__generated__/ProfileContentQuery.graphql";
import { ProfileContent } from "./ProfileContent";
import { profileContentQuery } from "./ProfileContentQuery";

interface Props extends PopupProps {
  /** The signed-in person. The pop-up closes when they sign out. */
  readonly person: Person;
}

export const ProfileModal = ({ person, open, cancel, requestClose }: Props) => {
  const isWide = useDimensions().width > 500;
  const query = useLiveQuery<ProfileContentQuery>(profileContentQuery, { id: person.id });
  const title = t("My Profile");
  return (
    <Drawer visible={open} onClose={cancel} width="100%" accessibilityLabel={title}>
      <Drawer.Header title={isWide ? title : ""} onClose={requestClose} />
      {isWide && <Divider />}
      <ProfileContent person={person} query={query} isWide={isWide} close={cancel} />
    </Drawer>
  );
};
