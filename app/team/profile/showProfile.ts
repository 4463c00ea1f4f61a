import type { ShowPortalAsync } from "../../components/portal/host";
import type { Person } from "../../state/auth/person";

/** What people see and change of themselves. */
export const showProfile = async (person: Person, showPortalAsync: ShowPortalAsync): Promise<void> => {
  const { ProfileModal } = await import("./ProfileModal");
  await showPortalAsync(ProfileModal, { person });
};
