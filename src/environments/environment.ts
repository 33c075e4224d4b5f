export const environment = { production: false, simulatedPhone: true, googleClientId: '', facebook: { appId: '', clientToken: '' } };
