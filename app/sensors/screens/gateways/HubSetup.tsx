import { useStartingQuery } from "../../components/useStartingQuery";
import { ContentPage } from "./ContentPage";

/** The list of gateways. The address can open one of them at once, or the form for a new one. */
export const HubSetup = () => {
  const { origin, details, hubId, hubName, edit, addHubPage } = useStartingQuery();
  return (
    <ContentPage
      isFromDashboard={origin === "main"}
      start={{
        hub: details === true ? { id: String(hubId ?? ""), name: String(hubName ?? "") } : null,
        isEditing: edit === true,
        isAdding: addHubPage === true,
      }}
    />
  );
};
