import { type ReactNode, useEffect, useState } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { IconButton, useDimensions, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { useStable } from "../../components/useStable";
import { useTypedSearch } from "../../components/useTypedSearch";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { useOwner } from "../../graphql/client";
import { useHistory } from "../../router";
import { LOGBOOK_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import {
  selectIsLogbookFiltered,
  selectLogbookFilter,
  updateLogbookSearchStringFilter,
} from "../state/logbook";
import { LogbookFilterDrawer } from "./LogbookFilterDrawer";
import { useSelectedNoteId } from "./useSelectedNoteId";

/** Its bar has search and filter. On a phone, where an open entry fills the screen, it leads back to the list. */
export const LogbookPage = ({ children }: { readonly children: ReactNode }) => {
  const history = useHistory();
  const dispatch = useDispatch();
  const { isMobile } = useDimensions();
  const { showPortal } = usePromisePortal();
  const store = useStore<State>();
  const personId = useOwner();
  const isAway = useSelector(selectAuthedPersonId) !== personId;
  const isFiltered = useSelector(selectIsLogbookFiltered);
  const selectedId = useSelectedNoteId();
  const showsEntryAlone = isMobile && selectedId !== undefined;

  // The field shows each letter at once, while the list waits for a pause in typing.
  const [typed, setTyped] = useState<string | null>(null);
  const { logbookSearchStringFilter: applied } = useSelector(selectLogbookFilter);
  const text = typed ?? applied;
  // A sign-out ends the search, also for whoever comes back.
  if (isAway && typed !== null) setTyped(null);
  const applySearch = (next: string) => {
    setTyped(null);
    dispatch(updateLogbookSearchStringFilter(next));
  };
  const search = useTypedSearch(applySearch);
  // Stores a search that was typed just before leaving, for when the person comes back. The next person begins without
  // one.
  const keepSearch = useStable(() => {
    if (typed !== null && selectAuthedPersonId(store.getState()) === personId) applySearch(typed);
  });
  useEffect(() => keepSearch, [keepSearch]);
  const changeSearch = (next: string) => {
    setTyped(next);
    search(next);
    // A search closes the open entry, unless somebody is writing a comment there.
    if (selectedId !== undefined && !history.unsaved.isThere()) history.replace(LOGBOOK_ROOT);
  };
  return (
    <Page
      title={t("Logbook")}
      parent={showsEntryAlone ? LOGBOOK_ROOT : undefined}
      onSearch={showsEntryAlone ? undefined : changeSearch}
      search={{ showSearchInit: text !== "", searchValue: text, closeSearch: isAway }}
      scrolls={false}
      actions={
        <IconButton
          iconName="filter-variant"
          accessibilityLabel={t("Filter")}
          activated={isFiltered}
          onPress={() => showPortal(LogbookFilterDrawer)}
        />
      }
    >
      {children}
    </Page>
  );
};
