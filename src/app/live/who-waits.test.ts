/*
 * Checks that a patient is listed exactly as long as he waits, whichever way the server counts
 * him. `Server` wraps the doctor's fake socket: the steps change a count of connections, and the
 * socket hears the events that follow from it. Each story runs in two halves, first the steps
 * after which he still waits, then those after which he is gone. The same patient plays in all of
 * them, so the list must never hold him twice.
 */
import { TestBed } from '@angular/core/testing';
import type { FakeSocket } from '../../testing/fake-socket';
import { doctor, settled, TestApp } from '../../testing/test-app';
import { SocketGlobalService } from './socket-global.service';

const amal = { id: '1', patient: { id_patient: '1', name: 'Amal', phone: null } };

/** Plays the server for one patient. One kind names each patient who waits, another kind each of his connections. */
class Server {
  /**
   * The patient's connections as the server counts them: two while he has two phones, or has come
   * back before his breakdown is noticed.
   */
  private connections = 0;

  constructor(
    private readonly practice: FakeSocket,
    private readonly namesEach: 'patient' | 'connection',
  ) {
    // Bound and kept, because the replacement below still has to send the event before it answers
    // `join_doctor` with those who wait.
    const emit = practice.emit.bind(practice);
    practice.emit = (event, ...payload) => {
      emit(event, ...payload);
      if (event === 'join_doctor') this.name();
    };
  }

  private tell(event: string): void {
    // What happens while the doctor is disconnected is lost to him; he can learn of it only from
    // the names told after he returns.
    if (this.practice.connected) this.practice.hear('user-changed', { event, user: amal });
  }

  readonly comes = () => {
    this.connections++;
    this.tell('patient joined');
  };
  /** The server notices the end of a connection. */
  readonly goes = () => {
    this.connections--;
    // With two connections of which one ends, the count is 1: a server that names patients says
    // nothing, one that names connections says "left" although he still waits.
    if (!this.connections || this.namesEach === 'connection') this.tell('patient left');
  };
  readonly name = () => {
    // Two connections are named once by the first kind of server and twice by the second; with
    // none, neither names anybody.
    for (let one = 0; one < (this.namesEach === 'patient' ? Math.min(1, this.connections) : this.connections); one++)
      this.tell('patient joined');
  };
  readonly doctorGoes = () => this.practice.breakOff();
  readonly doctorComes = () => void this.practice.connect();
  /** The secretary's phone comes online, and both phones are told who waits. */
  readonly secretaryComes = () => this.name();
}

type Step = Exclude<keyof Server, 'name'>;

describe.each(['patient', 'connection'] as const)('a server that names each %s', (namesEach) => {
  afterEach(() => vi.useRealTimers());

  // Each row holds the title, the steps that leave him waiting and the steps that end it. The
  // second list carries on from the state of the first.
  it.each<[string, Step[], Step[]]>([
    ['comes and goes', ['comes'], ['goes']],
    ['comes back before his breakdown is noticed', ['comes', 'comes', 'goes'], ['goes']],
    ['comes back after it', ['comes', 'goes', 'comes'], ['goes']],
    ['waits while the doctor breaks down', ['comes', 'doctorGoes', 'doctorComes'], ['goes']],
    ['breaks down together with the doctor', ['comes', 'doctorGoes', 'comes', 'doctorComes', 'goes'], ['goes']],
    ['goes while the doctor is away', ['comes'], ['doctorGoes', 'goes', 'doctorComes']],
    ['waits with two phones', ['comes', 'comes'], ['goes', 'goes']],
    ['is told to the secretary’s phone, too', ['comes', 'secretaryComes'], ['goes']],
    ['breaks down beside the secretary’s phone', ['comes', 'secretaryComes', 'comes', 'secretaryComes', 'goes'], ['goes']],
  ])('who %s is listed as long as he waits', async (_, waits, leaves) => {
    const app = new TestApp();
    const socket = TestBed.inject(SocketGlobalService);
    await app.signIn(doctor);
    await settled();
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const server = new Server(app.sockets[0]!, namesEach);
    const gone: string[] = [];
    socket.UserNb.subscribe(({ action, user }) => action === 'left' && gone.push(user.patient.name));
    const after = (steps: Step[]) => {
      for (const step of steps) server[step]();
      // Ten seconds pass after the steps, so that a departure reported with a delay counts too.
      vi.advanceTimersByTime(10_000);
      return { listed: socket.users_connected().length, gone: gone.length };
    };
    // The halves must run in this order, and `gone` adds up over both: none at first, one in the
    // end, so a departure told twice fails as well.
    expect([after(waits), after(leaves)]).toEqual([
      { listed: 1, gone: 0 },
      { listed: 0, gone: 1 },
    ]);
  });
});
