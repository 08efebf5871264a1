import type { Outcome } from '#core/base/Deferred';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { WithFields } from '#core/utils/WithFields';
import type { IUser } from './IUser';
import type { IUserEditor, UserFields } from './IUserEditor';

/** What the user can change, as it is now. The new password is none until he types one. */
const readFields = (user?: IUser): UserFields => ({
  login: user?.getLogin(),
  pass: undefined,
  firstName: user?.getFirstName(),
  lastName: user?.getLastName(),
  midName: user?.getMidName(),
  company: user?.getCompany(),
  email: user?.getEmail(),
  mobilePhone: user?.getMobilePhone(),
  homePhone: user?.getHomePhone(),
  workPhone: user?.getWorkPhone(),
});

/** Sends the edited login, password and contact data to the server, and writes what it accepts to the user. */
export class UserEditor extends WithFields(class {}, readFields(), 'set') implements IUserEditor {
  static {
    Classes.createClass(UserEditor, 'core.user.UserEditor');
  }

  constructor(private readonly m_user: IUser) {
    super();
    this.m_fields = readFields(m_user);
  }

  getUser(): IUser {
    return this.m_user;
  }

  commit(): Outcome<[], RequestFailure> {
    return this.save();
  }

  save(): Outcome<[], RequestFailure> {
    // What is edited while the server thinks is not what it accepts.
    const fields = { ...this.m_fields };
    const data = {
      login: fields.login,
      sessionid: this.m_user.getSessionId(),
      email: fields.email,
      workphone: fields.workPhone,
      smsphone: fields.mobilePhone,
      lastname: fields.lastName,
      firstname: fields.firstName,
      midname: fields.midName,
      company: fields.company,
      ...(fields.pass && { password: fields.pass }),
    };
    return hvAjax(accountUrls.USER_UPDATE, { data }).then(() => this.doCommit(fields));
  }

  /** The home phone stays as it was: the server takes none. So does the password until he signs in anew. */
  private doCommit(fields: UserFields): void {
    const user = this.m_user;
    if (fields.login) {
      user.setLogin(fields.login);
      user.getUserLoader().changeLoginPass(fields.login, fields.pass);
    }
    user.__setFirstName(fields.firstName);
    user.__setLastName(fields.lastName);
    user.__setMidName(fields.midName);
    user.__setCompany(fields.company);
    user.__setEmail(fields.email);
    user.__setMobilePhone(fields.mobilePhone);
    user.__setWorkPhone(fields.workPhone);
  }
}
