/*
 * Runs Requests against answers that each test gives by hand, and checks what the caller gets,
 * whether the status bar shows a message, and what becomes of the session. A call is started
 * without awaiting it, the waiting request is fetched from the TestApp and flushed, and then the
 * promise is awaited; awaiting it first would wait for ever. PopUpShow is shared by all calls
 * within a test, so the order of failures and successes decides what it holds.
 */
import { TestBed } from '@angular/core/testing';
import french from '../../assets/i18n/fr.json';
import { speakFrench } from '../../testing/screen';
import { broken, doctor, formOf, patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import type { SessionIdentity } from '../records/session';
import type { Fields } from './form';
import { Refused, RequestFailed } from './request-failed';
import { Requests } from './requests.service';
import { Session } from './session.service';
import { StatusMessages } from './status-messages';

/**
 * The expected texts come from the translation file itself, so a new wording needs no change here.
 * They match because beforeEach switches the app to French.
 */
const errorTexts = french['Erreur-status'];

describe('Requests', () => {
  let app: TestApp;
  let auth: Session;
  let requests: Requests;
  let status: StatusMessages;

  beforeEach(async () => {
    app = new TestApp();
    auth = TestBed.inject(Session);
    requests = TestBed.inject(Requests);
    status = TestBed.inject(StatusMessages);
    await speakFrench();
  });

  async function signIn(identity: SessionIdentity): Promise<void> {
    await app.signIn(identity);
  }

  // The text depends on the code and on who asks: for 400 and 402, ask tells the status bar
  // whether the caller has an id_doctor. 401 goes to expired instead, and 500 is shown as a plain
  // failure.
  it.each<[SessionIdentity, number, string, typeof RequestFailed]>([
    [patient, 401, errorTexts.session, RequestFailed],
    [patient, 400, errorTexts.blocked, Refused],
    [doctor, 402, errorTexts.noDispo, Refused],
    [patient, 500, errorTexts.wifi, RequestFailed],
  ])('says once what went wrong (%o, %i)', async (identity, code, text, failure) => {
    await signIn(identity);
    // The expectation is attached before the answer is flushed, so the rejection finds a handler
    // as soon as it happens. The undefined ville must not reach the form, whereas page 0 must, as
    // the text '0'.
    const failed = expect(requests.read('doctors/', { page: 0, ville: undefined })).rejects.toBeInstanceOf(failure);
    const [request] = app.requests('doctors/');
    expect(formOf(request!)).toEqual({ page: '0', api_key: 'sandbox', os: 'android' });
    request!.flush('', { status: code, statusText: 'Refused' });
    await failed;
    expect(status.dialogServiceData().text).toBe(text);
    await settled();
    // Of the four codes, 401 alone ends the session; being refused or meeting a broken server
    // leaves the user signed in.
    expect(auth.isAuthenticated()).toBe(code !== 401);
  });

  it('sends a visitor to the log-in for what needs a session, but not for what nobody has asked for', async () => {
    // The quiet round has to come first: it expects that no page has been opened, and the second
    // round opens the log-in. Without a caller, ask reports a 401 to expired just when the request
    // isn't quiet.
    for (const quiet of [true, false]) {
      const asked = requests.read('inbox/', {}, quiet ? { quiet } : undefined).catch(() => null);
      app.requests('inbox/')[0]!.flush('', { status: 401, statusText: 'Refused' });
      await asked;
      await settled();
      expect(app.opened.map(({ path }) => path)).toEqual(quiet ? [] : ['/new-login']);
    }
    expect(status.dialogServiceData().text).toBe(errorTexts.session);
  });

  // The last column names the proofs of identity that the form must carry. Small differences
  // decide: PatientQuestions/ gets the jwt for View but not for view, and cancelling at
  // patient/rdv/ gets both proofs with an id and none without.
  it.each([
    ['patientInfo/', {}, ['id_token', 'jwt']],
    ['patients/', {}, ['id_token', 'jwt']],
    ['patientFollows/', { action: 'get' }, []],
    ['appointments/', { action: 'get' }, ['id_token', 'jwt']],
    ['doctorDetails/', {}, []],
    ['inbox/', { action: 'send' }, ['id_token', 'jwt']],
    ['inbox/', { action: 'newget' }, ['id_token']],
    ['inbox/', { action: 'doctor' }, []],
    ['PatientQuestions/', { action: 'View' }, ['jwt']],
    ['PatientQuestions/', { action: 'view' }, []],
    ['reviews/', {}, ['jwt']],
    ['teleconsult/', { action: 'getTransactionDoctor' }, ['id_token', 'jwt']],
    ['teleconsult/', { action: 'listforpatient' }, ['jwt']],
    ['teleconsult/', { action: 'detail' }, []],
    ['patient/rdv/', { action: 'cancel', id: '7' }, ['id_token', 'jwt']],
    ['patient/rdv/', { action: 'cancel' }, []],
    ['fcmNotif/', { action: 'delete' }, []],
  ])('proves to %s %o who asks only where that counts', async (endpoint, fields, proofs) => {
    await signIn(patient);
    const asked = requests.read(endpoint, fields);
    const [request] = app.requests(endpoint);
    const { id_token, jwt } = formOf(request!);
    request!.flush({});
    await asked;
    // Both fields are compared in each row, an absent one as undefined, so a proof sent where it
    // isn't wanted fails the test just as a missing one does.
    expect({ id_token, jwt }).toEqual({
      id_token: proofs.includes('id_token') ? patient.id_token : undefined,
      jwt: proofs.includes('jwt') ? tokenOf(patient) : undefined,
    });
  });

  it('takes the message of a failure away when another try works, and no newer one', async () => {
    // Gives whether a message is on show after the reply. A rejection is swallowed, because the
    // status bar is what counts here.
    const answer = async (action: string, code: number) => {
      const reply = requests.write('patient/rdv/', { action }).catch(() => null);
      app.requests('patient/rdv/')[0]!.flush({ response: 'success' }, { status: code, statusText: '-' });
      await reply;
      return status.PopUpShow.value;
    };
    // After cancel has failed, the success of linkApp leaves the message, since write forgives its
    // own task and not the whole endpoint. When cancel itself works, the message goes. That holds
    // for a failure (500) and for a refusal (400).
    for (const code of [500, 400]) {
      expect(await answer('cancel', code)).toBe(true);
      expect(await answer('linkApp', 200)).toBe(true);
      expect(await answer('cancel', 200)).toBe(false);
    }
    await answer('cancel', 500);
    // This message takes the place of the failure. True in the next line means that the success of
    // cancel has not swept away news that isn't its own.
    status.showNotifs('Agenda', 'agenda', false, 'success');
    expect(await answer('cancel', 200)).toBe(true);
  });

  it.each<[string, Fields, Fields]>([
    ['two files', { file: new File(['x'], 'a.pdf'), folder: 'telemed' }, { file: new File(['x'], 'b.pdf'), folder: 'telemed' }],
    ['two patients', { action: 'confirm', appid: '1' }, { action: 'confirm', appid: '2' }],
    ['two messages', { action: 'send', to: '1', msg: 'Oui' }, { action: 'send', to: '1', msg: 'Non' }],
  ])('leaves a failure on show when another thing of its kind works: %s', async (_, failing, working) => {
    // All rows go to uploadfile/, even the fields of a booking or a message: what matters is how
    // the two sets of fields differ. The reply is a list with a name because that counts as done
    // at this endpoint.
    const answer = async (fields: Fields, code: number) => {
      const reply = requests.write('uploadfile/', fields).catch(() => null);
      app.requests('uploadfile/')[0]!.flush(['name'], { status: code, statusText: '-' });
      await reply;
      return status.PopUpShow.value;
    };
    // The last try passes a copy of the fields, so the failure has to be recognised by what they
    // hold and not by the object that was passed.
    expect([await answer(failing, 500), await answer(working, 200), await answer({ ...failing }, 200)]).toEqual([true, true, false]);
    // Both have failed: one of them isn't enough.
    expect([await answer(failing, 500), await answer(working, 500)]).toEqual([true, true]);
    expect([await answer(working, 200), await answer(failing, 200)]).toEqual([true, false]);
  });

  it.each<[unknown, unknown]>([
    [[{ id: 1 }], [{ id: 1 }]],
    [{ appointment: [{ id: 1 }], total: 1 }, [{ id: 1 }]],
    [{ appointment: null }, []],
    [{ response: 'none' }, []],
    [null, []],
    [{ error: 'x', appointment: [] }, 'failed'],
    [[{ response: 'error' }], 'failed'],
  ])('reads a list that stands under a name of its own: %j → %j', async (reply, expected) => {
    // The word failed stands for a rejection. It tells an error named in the reply, even beside an
    // empty list, from a reply that merely has no list and gives [].
    const list = requests.list('patient/rdv/', { action: 'get' }, { under: 'appointment' }).catch(() => 'failed');
    app.requests('patient/rdv/')[0]!.flush(reply as object);
    expect(await list).toEqual(expected);
  });

  it('leaves a failed change on show when the list is read again, and takes the message about a list away with the next one', async () => {
    // The request is already under way when it is passed in as a promise, so it can be answered
    // before anything is awaited.
    const answer = async (reply: Promise<unknown>, code: number) => {
      app.requests('doctorInfos/')[0]!.flush([], { status: code, statusText: '-' });
      await reply.catch(() => null);
      return status.PopUpShow.value;
    };
    // Both share action and id; the additional field do makes the second one a change. Reading the
    // leave must therefore not count as having made the change.
    const [leave, change] = [
      { action: 'conges', id: '4' },
      { action: 'conges', id: '4', do: 'new' },
    ];
    expect([await answer(requests.write('doctorInfos/', change), 500), await answer(requests.read('doctorInfos/', leave), 200)]).toEqual([
      true,
      true,
    ]);
    // Hides the message of the failed change, so that the second half starts with nothing on show.
    // There, page 2 clears the failure of the list without a page, because a read forgives by
    // kind.
    status.PopUpShow.next(false);
    expect([
      await answer(requests.read('doctorInfos/', leave), 500),
      await answer(requests.read('doctorInfos/', { ...leave, page: 2 }), 200),
    ]).toEqual([true, false]);
  });

  it('has done only what the reply says, and tells the rest', async () => {
    // Sends one write and tells whether it was fulfilled. It also checks that a message appears
    // exactly when it wasn't, which needs PopUpShow reset first: a failure before would otherwise
    // still be on show.
    const done = async (endpoint: string, action: string | undefined, reply: string | object | null) => {
      status.PopUpShow.next(false);
      const written = requests.write(endpoint, { action }).then(
        () => true,
        () => false,
      );
      app.requests(endpoint)[0]!.flush(reply);
      const result = await written;
      expect(status.PopUpShow.value).toBe(!result);
      return result;
    };
    // Each row holds an endpoint, an action, the replies that count as done and those that don't.
    // The same reply can be either: null is enough for edit, but not for newconsult, which needs a
    // success. An error that is null or empty names no error.
    const cases: [string, string | undefined, (string | object | null)[], (string | object | null)[]][] = [
      [
        'doctorInfos/',
        'edit',
        [null, '', [], {}, 'ok', { response: 'whatever' }, { error: null }],
        [{ error: 'x' }, [{ error: 'x' }], { Erreur: 'x' }],
      ],
      ['Teleconsult/', 'newconsult', [[{ response: 'success' }]], [null, [], [{ response: 'other' }]]],
      ['uploadfile/', undefined, [['a.png']], [null, [''], [], { response: 'no_file' }]],
      ['doctorInfos/', 'password', [[{ password: 'Wrong Old Password' }]], [null, [{ password: 'third word' }], { error: 'x' }]],
      ['doctorsReminders/', 'add', [{ response: 'x' }], [null, '']],
      ['resetpwd/', undefined, [{ error: '' }, { token: 'a' }, {}], []],
    ];
    for (const [endpoint, action, good, bad] of cases) {
      // The includes compares objects by identity, which works because the loop runs over the very
      // entries of good and bad.
      for (const reply of [...good, ...bad])
        expect(await done(endpoint, action, reply), `${endpoint} ${JSON.stringify(reply)}`).toBe(good.includes(reply));
    }
  });

  // What the server lists of it each time it is asked, and what comes of two tries.
  it.each<[string, number, (string[] | null)[], first: string, second?: string, sentAgain?: number]>([
    ['nobody answered, and it is done: that is known at once', 502, [['1'], ['1', '5']], '5'],
    ['nor could anybody be asked: it is known at the next try', 502, [['1'], null, ['1', '5']], 'failed', '5', 0],
    ['nor at the next try: nothing is sent', 502, [[], null, null], 'failed', 'failed', 0],
    ['it is not done', 502, [[], [], [], []], 'failed', 'new', 1],
    ['the same was there before, and proves nothing', 502, [['1'], ['1'], ['1']], 'failed', 'new', 1],
    ['nobody knows what was there before: what is there proves nothing', 502, [null, ['1']], 'failed', 'new', 1],
    ['it was refused: what has come is somebody else’s', 400, [['1']], 'failed'],
    ['so it was in words', 200, [['1']], 'failed'],
  ])('does nothing twice: %s', async (_, code, looks, first, second, sentAgain) => {
    // Each look at the server uses up one entry. Null means that it couldn't be reached, and so
    // does a list that has run out, as in the second try of the row that starts with null.
    const same = () => Promise.resolve(looks.shift()?.map((id) => ({ id })) ?? null);
    const tried = async () => {
      // No wish is given, so it is made of endpoint and fields. Both tries have the same ones, and
      // the second therefore finds the ids that the first has left in unanswered.
      const answer = requests.once('virement/', { action: 'requesttransfer' }, same).then(
        ({ id }) => id,
        () => 'failed',
      );
      // The method once awaits its first look before it sends anything, so the request isn't there
      // until this has settled.
      await settled();
      return { answer, sent: app.requests('virement/') };
    };
    const { answer, sent } = await tried();
    // With 502, once looks again: ['1'] before and ['1', '5'] now gives 5. With 400, or 200 and a
    // named error, the server has answered, so there is no second look and a new entry proves
    // nothing.
    sent[0]!.flush({ error: 'x' }, { status: code, statusText: '-' });
    expect([await answer, status.PopUpShow.value]).toEqual([first, first === 'failed']);
    if (second) {
      const next = await tried();
      // Where the second try must send nothing, there is no request to answer, hence the question
      // mark; sentAgain checks the number.
      next.sent[0]?.flush({ id_virement: 'x', id: 'new' });
      expect([await next.answer, next.sent.length, status.PopUpShow.value]).toEqual([second, sentAgain, second === 'failed']);
    }
  });

  it('asks three times where nobody is reached, and has nothing done twice', async () => {
    // The timers of rxjs run on setInterval, so faking this pair is enough to control the pause
    // between tries. Other timers stay real.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const tries = async (endpoint: string, answer: Promise<unknown>) => {
      const failed = expect(answer).rejects.toBeInstanceOf(RequestFailed);
      let sent = 0;
      // A network error has status 0, after which a read waits one second and asks again.
      // Advancing by 1000 brings out the next request, until none comes: one try and two more for
      // a read, a single one for a write, which might have arrived.
      for (let [request] = app.requests(endpoint); request; [request] = app.requests(endpoint)) {
        sent++;
        request.error(new ProgressEvent('error'));
        await vi.advanceTimersByTimeAsync(1000);
      }
      await failed;
      return sent;
    };
    expect([
      await tries('doctors/', requests.read('doctors/')),
      await tries('inbox/', requests.write('inbox/', { action: 'send' })),
    ]).toEqual([3, 1]);
    vi.useRealTimers();
  });

  it.each([
    ['a short answer is due soon', 'Diabète', true],
    ['a picture takes its time, also one that travels as text', btoa('x'.repeat(30_000)), false],
  ])('%s', async (_what, image, cancelled) => {
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    // Nothing is sent until somebody subscribes. The empty handler takes the timeout error, which
    // rxjs would otherwise report as unhandled.
    requests.post('doctorInfos/', { image }).subscribe({ error: () => undefined });
    // 25 seconds lie between the two limits of post, 20 seconds and 300. The short text has been
    // given up by then, while the picture, 40,000 characters in base64, is still on its way.
    await vi.advanceTimersByTimeAsync(25_000);
    expect(app.requests('doctorInfos/')[0]!.cancelled).toBe(cancelled);
    vi.useRealTimers();
  });

  it('keeps to itself how that went which nobody has asked for', async () => {
    // Three ways to fail: an error named in a good reply, a refusal and a broken server. Each
    // gives null for a quiet request, without a message.
    for (const [reply, code] of [
      [{ error: 'x' }, 200],
      ['', 400],
      ['', 500],
    ] as const) {
      const asked = Promise.all([
        requests.write('magazine/', { action: 'view' }, { quiet: true }),
        requests.read('isversion/', {}, { quiet: true }),
      ]);
      app.requests('magazine/')[0]!.flush(reply, { status: code, statusText: '-' });
      app.requests('isversion/')[0]!.flush('', broken);
      expect({ answers: await asked, failed: status.PopUpShow.value }).toEqual({ answers: [null, null], failed: false });
    }
  });

  // The 401 belongs to the patient's session, which is over. Passed on to expired, it would sign
  // out the doctor, who has nothing to do with it.
  it('does not end a new session for what an earlier one is refused', async () => {
    await signIn(patient);
    const late = expect(requests.read('doctors/')).rejects.toThrow();
    await auth.logout();
    await signIn(doctor);
    app.requests('doctors/')[0]!.flush('', { status: 401, statusText: 'Refused' });
    await late;
    await settled();
    expect({ doctor: auth.isAuthenticatedMedecin(), failed: status.PopUpShow.value }).toEqual({ doctor: doctor.id_doctor, failed: false });
  });

  it('gives nobody the answer to what somebody else had asked, but a visitor who has signed in meanwhile his own', async () => {
    const own = requests.read('doctors/');
    await signIn(doctor);
    app.requests('doctors/')[0]!.flush([]);
    expect(await own).toEqual([]);
    // The reply that follows is a good one, yet the promise rejects: whoever asked has signed out.
    // Signing in, as above, doesn't make an answer void; signing out does.
    const refused = expect(requests.read('inbox/')).rejects.toThrow();
    await auth.logout();
    await signIn(patient);
    app.requests('inbox/')[0]!.flush([]);
    await refused;
    expect(status.PopUpShow.value).toBe(false);
  });

  it('has something done for whoever comes next, whatever had lost its answer before', async () => {
    // Finds nothing before the request and nothing after it, so the lost booking stays in
    // unanswered with an empty set of ids.
    const first = vi.fn().mockResolvedValue([]);
    const wish = { wish: 'this doctor at nine' };
    await signIn(patient);
    const lost = expect(requests.once('patient/addRdv/', { action: 'rdv' }, first, wish)).rejects.toThrow();
    await settled();
    app.requests('patient/addRdv/')[0]!.flush('', broken);
    await lost;
    await auth.logout();
    await signIn({ ...patient, id_patient: '99' });
    first.mockClear();
    // The wish is the same, but the person isn't. Had the empty set outlived the log-out, booking
    // 4 would pass for the lost one and nothing would be sent; instead 4 counts as there before,
    // and the server's 5 is the answer.
    const booked = requests.once('patient/addRdv/', { action: 'rdv' }, () => Promise.resolve([{ id: '4' }]), wish);
    await settled();
    app.requests('patient/addRdv/')[0]!.flush({ id: '5' });
    expect([await booked, first.mock.calls.length]).toEqual([{ id: '5' }, 0]);
  });
});
