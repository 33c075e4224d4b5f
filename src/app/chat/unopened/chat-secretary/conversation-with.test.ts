import { conversationWith } from './conversation-with';

it.each([
  ['501', 'A'],
  ['681', 'B'],
  ['9', 'B'],
  ['', 'B'],
])('finds the messages with %s', (login, text) => {
  const members = {
    501: [{ from_i_login: 501, to_i_login: '30', message: 'A' }],
    681: [{ from_i_login: '30', to_i_login: '681', message: 'B' }],
  };
  expect(conversationWith(login, members).map(({ message }) => message)).toEqual([text]);
});
