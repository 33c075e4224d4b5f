import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, type Routes } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { afterEach, beforeEach, vi } from 'vitest';
import { Opening, PopUps } from '../app/core/pop-ups.service';
import { RequestInterceptor } from '../app/core/requestInterceptor';
import { Session } from '../app/core/session.service';
import { DeviceStore } from '../app/device/store';
import { SocketLibrary } from '../app/live/live-socket';
import type { SessionIdentity } from '../app/records/session';
import { FakeSocket } from './fake-socket';

const nobody: SessionIdentity = { id_login: '', id_token: '', id_patient: '', id_doctor: '', id_secretary: '' };
export const patient: SessionIdentity = { ...nobody, id_login: '31', id_token: 'patient-secret', id_patient: '7' };
export const doctor: SessionIdentity = { ...nobody, id_login: '12', id_token: 'doctor-secret', id_doctor: '4' };

/** A log-in token that names this user. */
export function tokenOf(identity: SessionIdentity): string {
  return ['{}', JSON.stringify({ data: identity }), ''].map((part) => btoa(part)).join('.');
}

/** The fields of a form that the app has sent. */
export const formOf = ({ request }: Pick<TestRequest, 'request'>) => Object.fromEntries(request.body as FormData) as Record<string, string>;

/** How a request ends whose server has broken down: `request.flush('', broken)`. */
export const broken = { status: 500, statusText: 'Broken' };

/** What opening a panel gives, here one that has closed with this result. */
export function openedPanel<R>(result: R): Opening<R> {
  const closed = Promise.resolve(result);
  return Object.assign(Promise.resolve({ closed, close: () => Promise.resolve() }), { closed });
}

/** The app's services without a server, a screen or a phone. */
export class TestApp {
  /** Addresses that were opened, with what they carry. */
  readonly opened: { path: string; query: Record<string, unknown> }[] = [];
  /** The inputs of each panel that was opened. */
  readonly panels: object[] = [];
  /** The real-time connections, in the order in which they were made. */
  readonly sockets: FakeSocket[] = [];

  constructor(routes: Routes = [], providers: unknown[] = []) {
    localStorage.clear();
    const go = (path: string, { queryParams = {} }: { queryParams?: Record<string, unknown> } = {}) => {
      this.opened.push({ path, query: queryParams });
      return Promise.resolve(true);
    };
    const panel = (_load: unknown, inputs: object = {}) => {
      this.panels.push(inputs);
      return openedPanel(undefined);
    };
    TestBed.configureTestingModule({
      providers: [
        provideRouter(routes),
        provideHttpClient(withInterceptors([RequestInterceptor])),
        provideHttpClientTesting(),
        { provide: NavController, useValue: { navigateRoot: go, navigateForward: go, navigateBack: go } },
        { provide: ModalController, useValue: { getTop: () => Promise.resolve(undefined) } },
        {
          provide: PopUps,
          useValue: {
            modal: panel,
            popover: panel,
            free: Promise.resolve(true),
            shown: new Set(),
            closeAll: () => Promise.resolve(),
            ask: () => Promise.resolve(true),
            toast: () => Promise.resolve(),
          },
        },
        { provide: SocketLibrary, useValue: { create: () => Promise.resolve(this.connection()) } },
        ...providers,
      ],
    });
  }

  /** Stores a log-in, as if this user had signed in before. */
  signedIn(identity: SessionIdentity): Promise<void> {
    return TestBed.inject(DeviceStore).set('access_token', tokenOf(identity));
  }

  /** Signs this user in, as at the start of the app. */
  async signIn(identity: SessionIdentity): Promise<void> {
    await this.signedIn(identity);
    await TestBed.inject(Session).checkToken();
  }

  /** The forms sent to an endpoint and not yet answered. */
  requests(endpoint: string): TestRequest[] {
    return TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(`/${endpoint}`));
  }

  private connection(): FakeSocket {
    const socket = new FakeSocket();
    this.sockets.push(socket);
    return socket;
  }
}

/** Each test of this file, or of this group, lives at this moment; timers run as ever. */
export function liveAt(moment: string): void {
  beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(moment) }));
  afterEach(() => vi.useRealTimers());
}

/** Lets everything run that waits for nothing but the store. Turns count, not time: a busy machine is only slower. */
export async function settled(): Promise<void> {
  for (let turn = 0; turn < 20; turn++) await new Promise((resolve) => setTimeout(resolve));
}
