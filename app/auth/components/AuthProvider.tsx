import { type ReactNode, createContext, useCallback, useContext, useMemo } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { PromisePortal, usePromisePortal } from "../../components";
import type { ShowPortalAsync } from "../../components/portal/host";
import type { State } from "../../core/store/state";
import { getFullName } from "../../core/text/names";
import { clock } from "../../platform/clock";
import {
  selectCompanyId,
  selectIsPersonalOrEmployeeDevice,
  selectLocationId,
} from "../../state/auth/deviceAuth";
import { type PersonRights, getPersonRights } from "../../state/auth/permissions";
import { type Person, type PersonRole } from "../../state/auth/person";
import {
  selectAuthedPerson,
  selectAuthedPersonId,
  selectLoggedInPersonRoles,
  selectLoginTimeout,
  selectPersonRights,
  userLogin,
  userLogout,
} from "../../state/auth/personAuth";
import { leaving } from "../login/leaving";
import { type Login, createLogin } from "../login/loginFlow";

/** Who is signed in and what they may do. */
interface AuthedPerson extends PersonRights {
  readonly isAuthed: boolean;
  readonly authedPerson: Partial<Person>;
  /** Global id. */
  readonly authedPersonId: string | undefined;
  /** Empty when nobody is signed in. */
  readonly authedPersonFullName: string;
  readonly authedPersonLanguage: string | null | undefined;
  readonly authedPersonRoles: readonly PersonRole[];
  /** Seconds without activity. */
  readonly loginTimeout: number;
}

export interface Auth extends AuthedPerson {
  readonly companyId: string | null;
  readonly locationId: string | null;
  /** People sign in with their PIN; else the device belongs to one person. */
  readonly isSharedDevice: boolean;
  /** Asks for a PIN, also when somebody is signed in: another person takes over. */
  readonly login: Login;
  /** True when nobody asked for it, but the time ran out. */
  readonly logout: (forceLogout?: boolean) => void;
  /** Runs the action now, or after a sign-in. */
  readonly ifAuthedPersonDo: <Args extends readonly unknown[]>(
    action: (...args: Args) => unknown,
    ...args: Args
  ) => void;
  /** True once somebody is signed in, false when the login was cancelled. */
  readonly ensureLoginAsync: () => Promise<boolean>;
}

const nobody: Auth = {
  ...getPersonRights({}),
  isAuthed: false,
  authedPerson: {},
  authedPersonId: undefined,
  authedPersonFullName: "",
  authedPersonLanguage: null,
  authedPersonRoles: [],
  loginTimeout: 0,
  companyId: null,
  locationId: null,
  isSharedDevice: false,
  login: async () => null,
  logout: () => {},
  ifAuthedPersonDo: () => {},
  ensureLoginAsync: async () => false,
};

const Context = createContext(nobody);

/** The person at the device, and the way to become it. Outside the application itself there is nobody. */
export const useAuth = (): Auth => useContext(Context);

interface ProviderProps {
  readonly children: ReactNode;
  /** What waits for people after their sign-in. `personId` is a global id. */
  readonly showAnnouncements?: (personId: string, showPortalAsync: ShowPortalAsync) => Promise<void>;
}

/** Its pop-ups stand above those of the screens inside, so that a drawer can ask for a login. */
export const AuthProvider = (props: ProviderProps) => (
  <PromisePortal.Provider>
    <AuthContext {...props} />
  </PromisePortal.Provider>
);

const useAuthedPerson = (): AuthedPerson => {
  const person = useSelector(selectAuthedPerson);
  const authedPersonRoles = useSelector(selectLoggedInPersonRoles);
  const loginTimeout = useSelector(selectLoginTimeout);
  const rights = useSelector(selectPersonRights);
  return useMemo(
    () => ({
      ...rights,
      isAuthed: person.id !== undefined,
      authedPerson: person,
      authedPersonId: person.id,
      authedPersonFullName: getFullName(person),
      authedPersonLanguage: person.language,
      authedPersonRoles,
      loginTimeout,
    }),
    [person, authedPersonRoles, loginTimeout, rights],
  );
};

/** As it is now, not when the screen was last drawn: a tap can come right after a sign-in. */
const useIsSignedIn = (): (() => boolean) => {
  const store = useStore<State>();
  return useCallback(() => selectAuthedPersonId(store.getState()) !== undefined, [store]);
};

const useSignOut = (): Auth["logout"] => {
  const dispatch = useDispatch();
  return useCallback(
    (forceLogout) => {
      leaving.tell();
      // What is saved by that takes the person from the store a few promises later.
      clock.setTimeout(() => dispatch(userLogout(forceLogout)), 0);
    },
    [dispatch],
  );
};

const useLogin = (
  isSignedIn: () => boolean,
  signOut: Auth["logout"],
  showAnnouncements: ProviderProps["showAnnouncements"],
): Login => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  return useMemo(
    () =>
      createLogin({
        isSignedIn,
        signOut,
        signIn: (person, timeoutSeconds) => dispatch(userLogin(person, timeoutSeconds)),
        // Loaded here and not by the screen, which React would hold back for 300 ms.
        choosePerson: async (selectedPersonId) => {
          const { LoginContainer } = await import("./pinLogin/LoginContainer");
          return (await showPortalAsync(LoginContainer, { selectedPersonId })).data ?? null;
        },
        askForLanguage: async (personId) => {
          const { LanguagePreferenceDrawer } = await import("./pinLogin/LanguagePreferenceDrawer");
          await showPortalAsync(LanguagePreferenceDrawer, { personId });
        },
        showAnnouncements: async (personId) => showAnnouncements?.(personId, showPortalAsync),
      }),
    [isSignedIn, signOut, showAnnouncements, dispatch, showPortalAsync],
  );
};

const AuthContext = ({ children, showAnnouncements }: ProviderProps) => {
  const isSignedIn = useIsSignedIn();
  const logout = useSignOut();
  const login = useLogin(isSignedIn, logout, showAnnouncements);
  const person = useAuthedPerson();
  const companyId = useSelector(selectCompanyId);
  const locationId = useSelector(selectLocationId);
  const isSharedDevice = !useSelector(selectIsPersonalOrEmployeeDevice);

  const auth = useMemo(
    (): Auth => ({
      ...person,
      companyId,
      locationId,
      isSharedDevice,
      login,
      logout,
      ifAuthedPersonDo: (action, ...args) => {
        if (isSignedIn()) action(...args);
        else void login(() => action(...args));
      },
      ensureLoginAsync: async () => isSignedIn() || (await login()) !== null,
    }),
    [person, companyId, locationId, isSharedDevice, isSignedIn, login, logout],
  );
  return <Context value={auth}>{children}</Context>;
};
