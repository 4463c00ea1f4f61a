import { useEffect } from "react";
import { ErrorBoundary } from "../../components";
import { type RouteEntry, Routes, useHistory } from "../../shell/router";
import { StoreModules } from "../../shell/store/StoreModules";
import { LIST_INSTANCES } from "../engine/filters/routes";
import { ListsModule } from "../state";
import { ListInstances } from "./overview/ListInstances";

const MODULES = [ListsModule];
const ROUTES: readonly RouteEntry[] = [{ path: LIST_INSTANCES, component: ListInstances }];

/** The area of the lists. Whatever path it does not know leads to all lists. */
const Lists = () => {
  const history = useHistory();
  return (
    <StoreModules modules={MODULES}>
      <ErrorBoundary componentName="Lists" onReset={() => history.replace(ALL_LISTS)}>
        <Routes routes={ROUTES} fallback={<ToAllLists />} />
      </ErrorBoundary>
    </StoreModules>
  );
};

const ALL_LISTS = `${LIST_INSTANCES}?mode=ALL`;

const ToAllLists = () => {
  const history = useHistory();
  useEffect(() => history.replace(ALL_LISTS), [history]);
  return null;
};

export default Lists;
