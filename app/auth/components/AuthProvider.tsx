import { type ReactNode, createContext, useCallback, useContext, useEffect, useMemo } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { PromisePortal, usePromisePortal } from "../../components";
import type { ShowPortalAsync } from "../../components/portal/host";
import type { State } from "../../core/store/state";
import { getFullName } from "../../core/text/names";
import { offerSignOut } from "../../router";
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
} from "../../state/auth/personAuth";
import { type Login, createLogin } from "../login/loginFlow";
import { signOut } from "../login/signOut";

/** The signed-in person and that person's rights. */
interface AuthedPerson extends PersonRights {
  readonly isAuthed: boolean;
  readonly authedPerson: Partial<Person>;
  /** Global id. */
  readonly authedPersonId: string | undefined;
  /** Empty when nobody is signed in. */
  readonly authedPersonFullName: string;
  readonly authedPersonLanguage: string | null | undefined;
  readonly authedPersonRoles: readonly PersonRole[];
  /** Seconds without a touch until the person is signed out. */
  readonly loginTimeout: number;
}

export interface Auth extends AuthedPerson {
  readonly companyId: string | null;
  readonly locationId: string | null;
  /** Several people sign in with their PIN. Otherwise the device belongs to one person. */
  readonly isSharedDevice: boolean;
  /** Asks for a PIN. Somebody who is signed in is signed out first. */
  readonly login: Login;
  /** `forceLogout` is true when the time has run out, and nobody has asked for it. */
  readonly logout: (forceLogout?: boolean) => void;
  /** Runs the action now, or after a sign-in. */
  readonly ifAuthedPersonDo: <Args extends readonly unknown[]>(
    action: (...args: Args) => unknown,
    ...args: Args
  ) => void;
  /** Asks for a PIN if nobody is signed in. False when that was cancelled. */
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

/**
 * Who is signed in, and the functions to sign in and out. Without an `AuthProvider`, as in some tests, it is nobody.
 */
export const useAuth = (): Auth => useContext(Context);

interface ProviderProps {
  readonly children: ReactNode;
  /** Shows what a person has to read after signing in. `personId` is a global id. */
  readonly showAnnouncements?: (personId: string, showPortalAsync: ShowPortalAsync) => Promise<void>;
}

/** Has a portal of its own above that of the screens, so that a login can be asked for from within a drawer. */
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

/** Reads the store, since a tap can come right after a sign-in, before the screen is drawn again. */
const useIsSignedIn = (): (() => boolean) => {
  const store = useStore<State>();
  return useCallback(() => selectAuthedPersonId(store.getState()) !== undefined, [store]);
};

const useSignOut = (): Auth["logout"] => {
  const dispatch = useDispatch();
  return useCallback((forceLogout) => signOut(dispatch, forceLogout), [dispatch]);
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
        // Loaded here and not with `lazy`, since React would delay the screen by 300 ms.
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

  const canSignOut = isSharedDevice && person.isAuthed;
  useEffect(() => (canSignOut ? offerSignOut(logout) : undefined), [canSignOut, logout]);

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
