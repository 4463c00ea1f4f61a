import { AuthProvider } from "../../auth/components/AuthProvider";
import { SignedInPerson } from "../../auth/components/SignedInPerson";
import { PromisePortal } from "../../components";
import { StoreModules } from "../../components/StoreModules";
import { showAnnouncements } from "../../logbook/announcements/showAnnouncements";
import { EmployeesContextProvider } from "../../people/EmployeesContext";
import { SyncDownProgressLoader } from "../../sync/components/SyncDownProgressLoader";
import { locationModules } from "../store/areaTasks";
import { GeolocationManagementContainer } from "../watchers/GeolocationManagementContainer";
import { AppShell } from "./AppShell";
import { PrintErrors } from "./PrintErrors";
import { WaitingLabels } from "./WaitingLabels";

/** The application of a connected device. The tasks of the areas run while it is shown. */
const MainApp = () => (
  <StoreModules modules={locationModules}>
    <EmployeesContextProvider>
      <AuthProvider showAnnouncements={showAnnouncements}>
        <PromisePortal.Provider isForScreens>
          <SignedInPerson />
          <AppShell />
          <PrintErrors />
          <WaitingLabels />
          <SyncDownProgressLoader />
          <GeolocationManagementContainer />
        </PromisePortal.Provider>
      </AuthProvider>
    </EmployeesContextProvider>
  </StoreModules>
);

export default MainApp;
