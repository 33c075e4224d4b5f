import { LoginRequest, loginReturn } from './login-return';

const card = '{"id":"7","nom":"Ben Youssef"}';

it.each<[LoginRequest, ReturnType<typeof loginReturn>]>([
  [{}, null],
  [{ from: 'vantulink', route: 'user-dashbord' }, { from: 'user-dashbord', route: 'vantulink' }],
  [{ from: 'deep-vantulink', route: 'user-dashbord', doctor: '7', source: 'qr' }, { from: 'user-dashbord', doctor: '7', source: 'qr', route: 'deep-vantulink' }],
  [{ from: 'user-question', room: '1' }, { from: 'user-question', room: '1' }],
  [{ from: 'user-doctor-detais', room: card }, { from: 'user-doctor-detais', room: card }],
  [{ from: 'user-doctor-detais', room: '{"id"' }, null],
])('%j leads back to %j', (request, expected) => {
  expect(loginReturn(request)).toEqual(expected);
});
