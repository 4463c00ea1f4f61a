import type { ShowPortalAsync } from "../../components/portal/host";
import type { Person } from "../../state/auth/person";

/** Opens the page where people see and change their own data. */
export const showProfile = async (person: Person, showPortalAsync: ShowPortalAsync): Promise<void> => {
  const { ProfileModal } = await import("./ProfileModal");
  await showPortalAsync(ProfileModal, { person });
};
