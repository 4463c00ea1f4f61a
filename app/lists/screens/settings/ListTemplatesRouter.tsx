/*
 * Maps two paths to the list of templates and to the schedules of one, and leaves for the lists
 * menu when admin rights are missing.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { type RouteEntry, Routes, useHistory } from "../../../router";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { LISTS_PATH, LISTS_TEMPLATES_PATH } from "../../settingsPaths";
import { ListSchedules } from "../schedules/ListSchedules";
import { ListTemplates } from "./ListTemplates";

const PAGES: readonly RouteEntry[] = [
  { path: LISTS_TEMPLATES_PATH, exact: true, component: ListTemplates },
  { path: `${LISTS_TEMPLATES_PATH}/:listId`, exact: true, component: ListSchedules },
];

/** The screens for the schedules of lists. Only device admins see them; a sign-out closes them. */
const ListTemplatesRouter = () => {
  const history = useHistory();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  // Runs after the render that has already emptied the screen, and after the first one too, so a
  // path opened without admin rights also leads up to the menu.
  useEffect(() => {
    if (!isDeviceAdmin) history.goUp(LISTS_PATH);
  }, [history, isDeviceAdmin]);
  return isDeviceAdmin && <Routes routes={PAGES} />;
};

export default ListTemplatesRouter;
